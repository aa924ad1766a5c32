using System.Web;
using Tarrowind.Vorn.General;
using Tarrowind.Vorn.Networking;
using Tarrowind.Vorn.Saving;
using Save = Tarrowind.Vorn.Saving.Save;

namespace Tarrowind.Vorn.Modules.Codes;

/// <summary>Redeems bonus codes, typed or from the launch link, hands them to the game and tells the player.</summary>
internal sealed class CodesModule : Module, ISavable
{
    public const string SaveKey = "codes_state";

    private const string ClaimPrefix = "code/";

    private readonly NetworkBehaviour network;
    private readonly State general;
    private readonly AlertsFeature alerts;
    private readonly Claims claims;
    private readonly Action save;
    private readonly CodesState state = new();
    private ICodesAdapter? adapter;
    private bool isAsking;

    /// <param name="network">Asks the backend.</param>
    /// <param name="general">What the backend client knows of this installation.</param>
    /// <param name="alerts">Show the player what a code has brought.</param>
    /// <param name="claims">Record which codes were paid out, and which were sent but never answered.</param>
    /// <param name="record">The state as last saved.</param>
    /// <param name="save">Saves the state at once, so that no bonus is lost or applied twice.</param>
    public CodesModule(
        NetworkBehaviour network, State general, AlertsFeature alerts, Claims claims, JSONNode record, Action save)
    {
        this.network = network;
        this.general = general;
        this.alerts = alerts;
        this.claims = claims;
        this.save = save;
        ValidateHelper = new CodeValidateHelper(general.Configuration.PatternsConfig);
        state.DecodeData(record);
        state.IsActive = true;
    }

    public override string Abbreviation => "c";

    public override ModuleState ModuleState => state;

    public CodeValidateHelper ValidateHelper { get; }

    public void Subscribe(ICodesAdapter? game)
    {
        adapter = game;
        CheckPendingBonusData(onResume: false).Forget();
    }

    public async Task<Reply<Null>> TryRequestCode(string? code)
    {
        if (adapter is not { } game)
            return Failure.Unknown;
        if (string.IsNullOrEmpty(code))
            return FailCode.IncorrectPendingCode.Because("There is wrong requested code");
        if (claims.IsSettled(ClaimPrefix + code.Trim()))
            return FailCode.CodeUsed.Because("This code was already used");
        var reply = await Redeem(code, bonus =>
        {
            if (game.RequiresRestart(bonus))
                KeepForRestart(bonus);
            else
                CodeActivated(game.ApplyCode(bonus));
        });
        return reply.Select(static _ => Null.Value);
    }

    /// <summary>
    /// Applies all waiting codes, with a single alert: the launch link's code, codes whose answer was lost, and codes that needed
    /// a restart.
    /// </summary>
    public async Task CheckPendingBonusData(bool onResume)
    {
        if (adapter is not { } game)
            return;
        var sum = new BonusData();
        if (!isAsking)
        {
            isAsking = true;
            try
            {
                foreach (var code in LinkedCodes().Concat(claims.Open(ClaimPrefix)).Distinct(StringComparer.OrdinalIgnoreCase))
                    await Redeem(code, bonus =>
                    {
                        if (onResume && game.RequiresRestart(bonus))
                            KeepForRestart(bonus);
                        else
                            sum += game.ApplyCode(bonus);
                    });
            }
            finally
            {
                isAsking = false;
            }
        }

        if (state.CachedCodeBonusData.Count > 0)
        {
            foreach (var code in state.CachedCodeBonusData)
                sum += game.ApplyCode(code);
            state.CachedCodeBonusData.Clear();
            save();
        }

        CodeActivated(sum);
    }

    public void CodeActivated(BonusData bonus)
    {
        if (bonus.Currency > 0 || bonus.HasOtherStuff)
            alerts.AddAlert(new BonusAlert(new BonusAlertContent(bonus.Currency, bonus.HasOtherStuff) { Gifts = bonus.Gifts }));
    }

    public Save ToSave() => new(SaveKey, state.EncodeData().ToString());

    private Task<Reply<BonusCode>> Redeem(string code, Action<BonusCode> apply) => claims.Ask(ClaimPrefix + code.Trim(),
        async () => (await network.RequestRedeemCode(code)).Select(static data => new BonusCode(data["action_data"])), apply);

    private IEnumerable<string> LinkedCodes() =>
        HttpUtility.ParseQueryString(general.PendingQuery ?? "").GetValues("code") is [{ Length: > 0 } code, ..] ? [code] : [];

    private void KeepForRestart(BonusCode code)
    {
        state.CachedCodeBonusData.Add(code);
        save();
        alerts.AddAlert(new BonusRestartAlert());
    }

    private sealed class CodesState : ModuleState
    {
        public List<BonusCode> CachedCodeBonusData { get; } = [];

        public override void DecodeData(JSONNode data)
        {
            base.DecodeData(data);
            CachedCodeBonusData.AddRange(data["cached_codes"].Select(static code => new BonusCode(code)));
        }

        public override JSONNode EncodeData()
        {
            var data = base.EncodeData();
            data["cached_codes"] = JSONNode.Array(CachedCodeBonusData.Select(static code => code.Data));
            return data;
        }
    }
}
