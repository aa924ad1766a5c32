namespace Tarrowind.Clans.Screens.ClanForm;

/// <summary>
/// Founds a clan, or changes or disbands the player's own. A moderator may change only the emblem and the score.
/// </summary>
public sealed partial class ClanEditFragment : ClanFragment
{
    /// <summary>The loader is up before the request leaves.</summary>
    private const float SendDelaySeconds = 0.25f;

    /// <summary>So many characters before its limit a field begins to count them.</summary>
    private const int CountedCharacters = 10;

    private readonly Block? onClanCreateOrUpdate, onClanDelete;
    private readonly ClanRole role;
    private readonly ClanEdit edit;

    /// <summary>Null for a new clan.</summary>
    private readonly ClanEdit? oldEdit;

    private bool isSending;

    public ClanEditFragment(ClansContext context, Block? onClanCreateOrUpdate, Block? onClanDelete)
        : base(context, context.State.Role.IsClanMember() ? Texts.ClansEditClanTitle : Texts.ClansCreateClanTitle)
    {
        (this.onClanCreateOrUpdate, this.onClanDelete, role) = (onClanCreateOrUpdate, onClanDelete, State.Role);
        edit = new ClanEdit(State.Game.PlayerId, IsCreating ? null : State.Clan);
        oldEdit = IsCreating ? null : edit.Clone();

        submitControl = Body.Add(new ClanEditSubmitControl(
            context, IsCreating ? Texts.ClansCreate : Texts.ClansSave,
            IsCreating ? Core.Params.createClanCost : Core.Params.updateClanCost, OnSubmitClick).At(34, 292, 599, 58));
        AddSections();
        CheckEditValidity();
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.ClanEdit;

    private bool IsCreating => role == ClanRole.None;

    protected override void OnFirstFrame()
    {
        if (IsCreating)
            nameInput.Edit();
    }

    /// <summary>From an error the way leads back to the form, with all that was filled in.</summary>
    protected override bool BackRequest() => HideError();

    private static void CheckLengthAlert(Field input) =>
        input.Fault = input.Text.Length >= input.Limit - CountedCharacters ? $"{input.Text.Length}/{input.Limit}" : "";

    private void Change(Action change)
    {
        change();
        CheckEditValidity();
    }

    private void CheckEditValidity() => submitControl.ButtonActive = !ClanEdit.Equals(edit, oldEdit)
        && (role == ClanRole.Moderator || ValidateHelper.GetClanNameValidationError(edit.Title) == null);

    private void OnSubmitClick()
    {
        if (IsCreating)
            Send("Create error", () => Core.CreateClanRequest(edit), Texts.ClansNotifErrorCreateClan, onClanCreateOrUpdate);
        else
            Send("Update error", () => Core.UpdateClanRequest(edit), Texts.ClansNotifErrorUpdateClan, onClanCreateOrUpdate);
    }

    private void OnDisbandClick() => Context.Ask(AlertsBuilder.CreateDestroyClanAlert(() =>
        Send("Disband error", DisbandClan, Texts.ClansNotifErrorDisbandClan, onClanDelete)));

    /// <summary>Only the answer may have been lost, and a second try would then fail for ever.</summary>
    private async Task<Reply<Null>> DisbandClan()
    {
        var reply = await Core.DeleteClan();
        var isKnown = State.Validated || reply.Succeeded || (await Core.Validate()).Succeeded;
        return isKnown && !State.IsUserInClan ? Null.Value : reply;
    }

    private void Send(string operation, Func<Task<Reply<Null>>> request, Phrase banner, Block? done)
    {
        // The loader keeps taps away, but not the Enter key.
        if (isSending || IsGone)
            return;

        isSending = true;
        ShowLoader(default);
        Body.Later(SendDelaySeconds, () => Process().Forget()).InRealTime();

        async Task Process()
        {
            var reply = await request();
            var isSilent = IsGone || IsCreating && reply.Code == FailureCodes.PaymentExpired;
            var hasFailed = Context.Failed(operation, reply, isSilent ? default : banner);
            if (IsGone)
                return;

            if (!hasFailed)
            {
                done.SafeInvoke();
                CloseRequest();
                return;
            }

            isSending = false;
            HideLoader();
            if (!isSilent)
                ShowError(() => Send(operation, request, banner, done));
        }
    }
}
