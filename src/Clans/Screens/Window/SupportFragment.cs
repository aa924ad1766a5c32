/*
 * Builds the support page once, in OnCreated: a picture and a mail button on one side, a column of
 * rows on the other. Fact makes a row that only shows a value, and Link extends such a row with a
 * button that runs an action. The large button and the mail row share SendMail, while the page row
 * runs OpenVK. Rows keep the values read at creation, but both actions read Context.Defaults again
 * when pressed.
 */
namespace Tarrowind.Clans.Screens.Window;

/// <summary>The facts that support needs about the player and their device, and ways to contact support.</summary>
public sealed class SupportFragment(ClansContext context) : ClanFragment(context, Texts.ClansSupportT)
{
    public override ClanFragmentKind Kind => ClanFragmentKind.Support;

    /// <summary>
    /// Computed from the defaults on each access, so the row and the mail derive the ID in the same
    /// way.
    /// </summary>
    private Phrase PlayerId => ValidateHelper.PlayerIdToTempNick(Context.Defaults.PlayerId);

    protected override void OnCreated()
    {
        base.OnCreated();
        var defaults = Context.Defaults;
        var platform = Stage.Platform;
        Body.Add(new ClothPlate(ClothPlate.Player) { Children = [new Picture(Sprites.Clans.Window.Mail)] }
            .FromTop(35, 53, 198, 240));
        Body.Add(new Button(Texts.ClansSupportWrite, SendMail) { Icon = Sprites.Icons.Pencil }.FromTop(34, 304, 200, 44));
        Body.Add(new Well().FromTop(242, 52, 391, 297));
        // Lies 6 units inside the well on each side: 242 + 6 = 248, 52 + 6 = 58, 391 - 12 = 379,
        // 297 - 12 = 285. Change both together.
        Body.Add(new Column
        {
            Spacing = 4, ExpandWidth = true, ExpandHeight = true,
            Children =
            [
                Fact(Sprites.Clans.Icons.Person, Texts.ClansSupportAndroidCloudSave, PlayerId),
                Fact(Sprites.Icons.Info, Texts.ClansSupportGame, $"{AppVersion.Name} ({NativeUtils.GetBundleVersion()})"),
                Fact(Sprites.Icons.Gear, Texts.ClansSupportAndroidVersion, platform.GetOSVersion()),
                Fact(Sprites.Icons.Home, Texts.ClansSupportDevice, platform.Device.Model),
                Link(Sprites.Icons.Mail, Texts.ClansSupportWrite, defaults.SupportMail, SendMail),
                Link(Sprites.Clans.Icons.Globe, Texts.ClansSupportPage, defaults.VkSupportLink.Replace("https://", ""), OpenVK),
            ],
        }.FromTop(248, 58, 379, 285));
    }

    private static StatTile Fact(SpriteId icon, Phrase name, Phrase value) => new(icon, name, isLying: true) { Value = value };

    private static StatTile Link(SpriteId icon, Phrase name, Phrase address, Action open)
    {
        var tile = Fact(icon, name, address);
        // Only the right edge changes, which keeps a long address clear of the button floating
        // there.
        tile.Padding = tile.Padding with { Right = 44 };
        tile.Add(new RoundButton(Sprites.Icons.Back, open)
        {
            Look = ButtonLook.SmallRoundNeutral, IsMirrored = true,
            Floating = true, Anchor = Anchor.Right, Position = new Vector2(-8, 1),
        });
        return tile;
    }

    /// <summary>
    /// The mail call needs the ID as text, so Terms.Say resolves the phrase first.
    /// </summary>
    private void SendMail() => Stage.Platform.SendMailByUrl(
        Stage.Library.Terms.Say(PlayerId), configVersion: "", Context.Defaults.SupportMail, Context.Defaults.SupportMailSubject);

    /// <summary>
    /// Uses the complete link; the row shows it without its scheme.
    /// </summary>
    private void OpenVK() => Stage.Platform.Links.Open(Context.Defaults.VkSupportLink);
}
