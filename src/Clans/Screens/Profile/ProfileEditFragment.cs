/*
 * Lets the player edit a form beside a live preview, and sends the result on request. Every change
 * of the form runs CheckChanges, which updates the preview and allows submitting only if the input
 * is valid and differs from the starting values. Those are kept in a tuple that is compared as a
 * whole.
 */
namespace Tarrowind.Clans.Screens.Profile;

/// <summary>Changes the player's nickname, portrait and country for a price.</summary>
public sealed class ProfileEditFragment : ClanFragment
{
    private readonly PlayerForm form;
    private readonly ProfileCompleteEditSubmitControl submitControl;
    private readonly PredefinedIconView previewIcon;
    private readonly TextLine previewName = new(Theme.Bright(20)) { Align = Align.Center };
    private readonly (string Nickname, Icon Icon, string Country) before;

    public ProfileEditFragment(ClansContext context) : base(context, Texts.ClansProfileEdit)
    {
        var player = State.ProfileCache.LocalPlayer;
        Body.Add(new ClothPlate(ClothPlate.Player)
        {
            RaysAt = new Vector2(99, 92),
            Children =
            [
                previewIcon = new PredefinedIconView(Core.ProfileIcons, 114).FromTop(42, 35, 114, 114),
                previewName.FromTop(12, 162, 174, 34),
            ],
        }.FromTop(35, 53, 198, 228));
        form = Body.Add(new PlayerForm(context) { Nickname = player.Nickname, Icon = player.Icon }.FromTop(250, 58, 380, 216));
        // Without a stored country the form keeps its own initial choice.
        if (!string.IsNullOrEmpty(player.Country))
            form.Country = player.Country;
        submitControl = Body.Add(new ProfileCompleteEditSubmitControl(context, OnUpdateRequest).FromTop(34, 292, 599, 58));

        // Read from the form, which may have replaced unknown values with defaults.
        before = Typed;
        // The form is filled before this, so the explicit call below is what sets the first
        // preview and the button. Both need the submit control to exist.
        form.Changed += CheckChanges;
        CheckChanges();
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.PlayerEdit;

    private (string Nickname, Icon Icon, string Country) Typed => (form.Nickname, form.Icon, form.Country);

    /// <summary>Returns from an error to the form, with everything still filled in.</summary>
    protected override bool BackRequest() => HideError();

    private void CheckChanges()
    {
        // Tuples compare part by part, so changing the nickname and then typing the old one again
        // turns the button off.
        submitControl.ButtonActive = form.IsValid && Typed != before;
        previewName.Text = form.Nickname;
        previewIcon.Icon = form.Icon;
    }

    private void OnUpdateRequest()
    {
        // The values are copied before the request is made, so later edits of the form don't alter
        // what is sent.
        var (nickname, icon, country) = Typed;
        Submit("OnUpdateFailed", () => Core.UpdatePlayerRequest(nickname, icon, country),
            silentCode: FailureCodes.PaymentExpired);
    }
}
