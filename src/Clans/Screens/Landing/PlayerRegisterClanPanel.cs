/*
 * Collects the player's details in a form and sends them to the core. Each change of the form
 * enables or disables the save button, which starts SaveRequest. While the request runs,
 * ShowRegistering locks the panel and swaps the button for a loader. A failure unlocks it for
 * another try, and a success calls the registered callback.
 */
namespace Tarrowind.Clans.Screens.Landing;

/// <summary>Registers the player for the clans, with a nickname, a portrait and a country.</summary>
public sealed class PlayerRegisterClanPanel : ClanPanel
{
    private static readonly SpriteId[] crowd =
    [
        Sprites.Clans.Portraits.Sheep, Sprites.Clans.Portraits.Queen, Sprites.Clans.Portraits.Viking, Sprites.Clans.Portraits.Fox,
        Sprites.Clans.Portraits.Jester,
    ];

    /// <summary>
    /// Called once the registration has succeeded. The panel is still locked then, with its loader
    /// showing.
    /// </summary>
    private readonly Block registered;
    private readonly PlayerForm form;
    private readonly SubmitControl save;
    private readonly Widget logo;
    private readonly LoaderAnimator loader;
    /// <summary>
    /// True from sending the request until it fails. It stops a second request and keeps the panel
    /// from closing.
    /// </summary>
    private bool isRegistering;

    public PlayerRegisterClanPanel(ClansContext context, Block registered) : base(context, Texts.ClansLandTops)
    {
        this.registered = registered;
        Body.AddAll(
        [
            new ClothPlate(ClothPlate.Clan)
            {
                RaysAt = new Vector2(100, 98),
                Children =
                [
                    logo = new Picture(Sprites.Clans.Window.Logo).FromTop(12, 18, 176, 158),
                    new Label(Texts.ClansRegTitle) { Style = Theme.Bright(21), Align = Align.Center, Shrinks = true }
                        .FromTop(22, 182, 156, 58),
                    new Row { Spacing = 4, Children = [.. crowd.Select(static face => new Picture(face) { Width = 28 })] }
                        .FromTop(0, 248, 200, 28),
                ],
            }.FromTop(35, 52, 200, 294),
            form = new PlayerForm(Context).FromTop(253, 52, 380, 216),
            loader = new LoaderAnimator().FromTop(413, 288, 60, 60),
            save = new SubmitControl(new Button(Texts.ClansRegSave, () => SaveRequest().Forget())
            {
                Icon = Sprites.Icons.Play, Size = new Vector2(180, 52), Interactable = false,
            }).FromTop(353, 294, 180, 52),
        ]);
        // The button starts disabled, so nothing can be saved until the form has reported a valid
        // change.
        form.Changed += () => save.SubmitButton.Interactable = form.IsValid;
    }

    /// <summary>
    /// Refuses while a request is running, whatever the way of asking; disabling CloseButton only
    /// covers that button.
    /// </summary>
    public override bool CloseRequest() => !isRegistering && base.CloseRequest();

    protected override void OnFirstFrame() => form.NameInput.Edit();

    private async Task SaveRequest()
    {
        if (isRegistering)
            return;
        // Must come before the await, so that a second click finds the flag already set.
        ShowRegistering(true);
        var reply = await Core.RegisterPlayer(form.Nickname, form.Icon, form.Country);
        // A panel that is gone neither touches its widgets nor calls registered.
        if (IsGone)
            return;
        if (Context.Failed("RegisterFailed", reply, Texts.ClansNotifErrorCreatePlayer))
            ShowRegistering(false);
        else
            registered();
    }

    private void ShowRegistering(bool isOn)
    {
        isRegistering = isOn;
        CloseButton.Interactable = !isOn;
        form.IsHitTestVisible = !isOn;
        foreach (var part in (Widget[])[form, logo])
        {
            // A quick failure can arrive during the fade out, and two running fades would both set
            // the alpha.
            part.KillTweens();
            part.FadeTo(isOn ? 0.3f : 1, TransitionStep).InRealTime();
        }

        if (isOn)
        {
            // Blocking hits on the form only stops the pointer; a focused name field could still
            // take typing.
            Stage.Input.SetFocus(null);
            save.Hide(force: false);
            loader.Show(force: false);
        }
        else
        {
            save.Show();
            loader.Hide(force: false);
        }
    }
}
