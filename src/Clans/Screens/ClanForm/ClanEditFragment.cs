/*
 * Fills one ClanEdit object, used both to create a clan and to update one. The constructor fixes
 * the player's role, loads the edit and keeps a copy of its starting values, then builds the form
 * and sets the submit button. Changes passed to Change are followed by a new check of that button.
 * Submitting and disbanding each hand a request, a callback and an error text to Submit.
 */
namespace Tarrowind.Clans.Screens.ClanForm;

/// <summary>
/// Creates a clan, or changes or disbands the player's own. Moderators may change only its emblem and required score.
/// </summary>
public sealed partial class ClanEditFragment : ClanFragment
{
    private readonly Block? onClanCreateOrUpdate, onClanDelete;
    private readonly ClanRole role;
    private readonly ClanEdit edit;

    /// <summary>Null for a new clan.</summary>
    private readonly ClanEdit? oldEdit;

    public ClanEditFragment(ClansContext context, Block? onClanCreateOrUpdate, Block? onClanDelete)
        : base(context, context.State.Role.IsClanMember() ? Texts.ClansEditClanTitle : Texts.ClansCreateClanTitle)
    {
        this.onClanCreateOrUpdate = onClanCreateOrUpdate;
        this.onClanDelete = onClanDelete;
        // Must be set before the next two lines, because IsCreating reads this field and not the
        // live state.
        role = State.Role;
        edit = new ClanEdit(State.Game.PlayerId, IsCreating ? null : State.Clan);
        oldEdit = IsCreating ? null : edit.Clone();

        submitControl = Body.Add(new ClanEditSubmitControl(context, IsCreating, OnSubmitClick).FromTop(34, 292, 599, 58));
        AddSections();
        CheckEditValidity();
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.ClanEdit;

    /// <summary>
    /// Compares the live role with the one at opening, so a promotion, demotion or exit while the
    /// form is open makes it false.
    /// </summary>
    protected override bool IsAllowed => State.Role == role && role != ClanRole.Member;

    private bool IsCreating => role == ClanRole.None;

    protected override void OnFirstFrame()
    {
        if (IsCreating)
            nameInput.Edit();
    }

    /// <summary>Returns from an error to the form, with everything still filled in.</summary>
    protected override bool BackRequest() => HideError();

    private void Change(Action change)
    {
        change();
        CheckEditValidity();
    }

    /// <summary>
    /// A new clan has no oldEdit to equal, so its title decides; an existing clan also needs a
    /// change. Moderators skip the title check because they can't edit the title.
    /// </summary>
    private void CheckEditValidity() => submitControl.ButtonActive = !ClanEdit.Equals(edit, oldEdit)
        && (role == ClanRole.Moderator || ValidateHelper.GetClanNameValidationError(edit.Title) == null);

    private void OnSubmitClick()
    {
        if (IsCreating)
            Submit("Create error", () => Core.CreateClanRequest(edit), onClanCreateOrUpdate, Texts.ClansNotifErrorCreateClan,
                FailureCodes.PaymentExpired);
        else
            Submit("Update error", () => Core.UpdateClanRequest(edit), onClanCreateOrUpdate, Texts.ClansNotifErrorUpdateClan);
    }

    private void OnDisbandClick() => Context.Ask(AlertsBuilder.CreateDestroyClanAlert(State.Clan!, next: null, () =>
        Submit("Disband error", DisbandClan, onClanDelete, Texts.ClansNotifErrorDisbandClan)));

    /// <summary>Succeeds even if another page or device has already disbanded the clan.</summary>
    private async Task<Reply<Null>> DisbandClan()
    {
        var reply = await Core.DeleteClan();
        // An error reply counts only while the state still has the player in a clan.
        return State.IsUserInClan ? reply : Null.Value;
    }
}
