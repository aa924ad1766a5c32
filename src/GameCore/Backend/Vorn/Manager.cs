/*
 * Builds the client from its stored state and keeps it running until it is disposed. The
 * constructor restores State, hands it to the network and the modules, registers the parts that
 * store data with the SaveManager, and hooks into pause and resume. VersionCheck then talks to the
 * backend and has FilesModule update the remote files, while ReadDefaults supplies the table
 * behind GetPurchaserType. Two stores are in play: ToSave feeds the client's own state file,
 * whereas ToJson and FromJson carry purchase data in the game's save.
 */
using Tarrowind.Engine.Hosting;
using Tarrowind.Vorn.Modules.Codes;
using Tarrowind.Vorn.Modules.Files;
using Tarrowind.Vorn.Modules.GDPR;
using Tarrowind.Vorn.Modules.Purchases;
using Tarrowind.Vorn.Networking;
using Tarrowind.Vorn.Saving;
using Save = Tarrowind.Vorn.Saving.Save;
using SaveManager = Tarrowind.Vorn.Saving.SaveManager;

namespace Tarrowind.Vorn.General;

/// <summary>Owns the parts of the started client, runs the launch checks, and stores the client's state on every pause.</summary>
internal sealed class Manager : ISavable, IDisposable
{
    private const string StateKey = "state", MaxPriceKey = "max_purchased_price", TransactionsKey = "transactions";

    private readonly SaveManager saveManager;
    private readonly NetworkBehaviour network;
    private readonly SceneObject hidden;
    private readonly ChronometerFeature chronometer;
    private IReadOnlyList<PurchaserData> purchasers = [];
    /// <summary>
    /// The highest single price so far, not a total. GetPurchaserType compares it with each row's
    /// minimum.
    /// </summary>
    private double maxPurchasedPrice;
    /// <summary>
    /// Set once a version check has got its reply, even a failed one. Until then resuming starts no
    /// check, so none runs beside the launch's own request.
    /// </summary>
    private bool isLaunchProcessed;

    /// <param name="saveManager">Must have loaded the state file already.</param>
    public Manager(Configuration configuration, SaveManager saveManager, Stage stage, IFeatureStorage features)
    {
        this.saveManager = saveManager;
        chronometer = features.Chronometer();
        Logger.LogMessage("Loading General State");
        State = new State(configuration, stage.Platform);
        // Decoded first, as the version test below needs the stored SDKVersion, and the network
        // and the modules are built on this State.
        State.DecodeData(saveManager.GetSave(StateKey));
        // Module data stored by another version of the client may mean something else.
        if (State.SDKVersion != State.CurrentSdkVersion)
            saveManager.Clean();
        // Set only after the comparison, which would otherwise always match.
        State.SDKVersion = State.CurrentSdkVersion;

        network = new NetworkBehaviour(State);
        Logger.LogMessage("Loading modules...");
        Logger.LogMessage("Creating files module...");
        FilesModule = new FilesModule(network, State, stage.Platform.Folder, saveManager.GetSave(FilesModule.SaveKey));
        Logger.LogMessage("Files module created.");
        Logger.LogMessage("Creating Purchases module...");
        PurchasesModule = new StorePurchasesModule(stage.Platform, features.Notifications());
        Logger.LogMessage("Purchases module created.");
        CodesModule = new CodesModule(
            network, State, features.Alerts(), features.Save().Claims, saveManager.GetSave(CodesModule.SaveKey), SaveStates);
        Logger.LogMessage("Codes module created.");
        GDPRModule = new GDPRModule(network);
        Logger.LogMessage("GDPR module created.");
        State.Modules = [FilesModule, PurchasesModule, CodesModule, GDPRModule];
        // This manager is registered first, then the modules that implement ISavable. GDPRModule
        // doesn't, so it is skipped.
        foreach (var savable in State.Modules.OfType<ISavable>().Prepend(this))
            saveManager.AddSavable(savable);
        Logger.LogMessage("Modules loaded.");
        Logger.LogMessage("General State loaded");
        // Comes after the last GetSave: the modules have received their stored data by now.
        saveManager.Clean();

        // The network is a component and needs a scene object to live on. The pause listener is
        // tied to the same object, so destroying it ends both.
        hidden = stage.Root.Add(new SceneObject { Name = "Vorn", Components = [network] });
        hidden.Own(stage.Application.Listen(0, paused: OnPauseApplication, resumed: OnResumeApplication));
        Logger.LogMessage("Manager initialized.");
    }

    public State State { get; }

    public FilesModule FilesModule { get; }

    public StorePurchasesModule PurchasesModule { get; }

    public CodesModule CodesModule { get; }

    public GDPRModule GDPRModule { get; }

    /// <summary>The share of a price left to the studio.</summary>
    public float StoreTax { get; private set; }

    public void ReadDefaults(JSONNode defaults)
    {
        // The order of the rows is kept, because GetPurchaserType takes the last match. Until this
        // has run, the list is empty, which makes the player a NEWBIE, and StoreTax is 0.
        purchasers = [.. defaults["purchasers"].Select(static row => new PurchaserData(row))];
        StoreTax = defaults["store_tax"].AsFloat();
        Logger.LogMessage($"Starting {State.Configuration}");
    }

    /// <summary>Announces a new installation, asks for the flags, and brings the remote files up to date.</summary>
    public async Task<Reply<Null>> VersionCheck()
    {
        if (State.FirstLaunch)
        {
            Logger.LogMessage("Processing first launch stuff...");
            State.FirstLaunch = false;
            // A failed announcement ends the check before version/check is sent.
            if (await network.RequestFirstLaunch() is { Failure: { } unheard })
                return Offline(unheard);
            Logger.LogMessage("First launch processed.");
        }

        Logger.LogMessage("Processing launch stuff...");
        var reply = await network.RequestVersionCheck(VersionParameters());
        isLaunchProcessed = true;
        if (reply.Failure is { } failure)
            return Offline(failure);

        // Cleared only after a successful reply, so checks keep sending "first" until one gets
        // through.
        State.FirstSave = false;
        Logger.LogRequest("version/check", reply.Value!);
        var info = reply.Value!["q"];
        State.ProcessAdditionalInfo(info);
        // Started but not awaited yet, so that the app info can be sent while the files are
        // updating.
        var updating = FilesModule.ForceVersionCheckForServerData(info["files"]);
        if (info["need_appinfo"].AsBool())
            SendAppAdditionalInfo().Forget();
        var update = await updating;
        // Saved right away, or a game killed before its first pause would download the same files again.
        if (update.Value)
            SaveStates();
        if (update.Failure is not { } fault)
            return Null.Value;
        // A failed download is returned whatever WorkWithoutInternet says, and it marks the client
        // as offline.
        if (FilesModule.FailDownload)
            return Offline(fault);
        // Only installing the new files has failed. The game can use those that it already has.
        return State.Configuration.WorkWithoutInternet ? Null.Value : fault;
    }

    /// <summary>
    /// Keeps the larger value and adds nothing up: purchases of 5, 20 and 10 leave 20.
    /// </summary>
    public void AddPurchase(double sum) => maxPurchasedPrice = Math.Max(maxPurchasedPrice, sum);

    /// <summary>The last configured type whose conditions the player meets, even if an earlier one demands more.</summary>
    public PurchaserType GetPurchaserType()
    {
        var days = DateUtils.SecondsToFullDays(chronometer.TotalTime);
        // Both conditions of a row must hold. With rows A (sum 0, 0 days), B (20, 0 days) and C
        // (5, 3 days), a highest price of 25 after 4 days meets all three, and C wins because it
        // is last.
        return purchasers.LastOrDefault(row => maxPurchasedPrice >= row.MinPurchaseSum && days >= row.MinDays)?.Type
            ?? PurchaserType.NEWBIE;
    }

    /// <summary>
    /// The client's data about the player, for the game's save. Data about the installation is stored separately.
    /// </summary>
    public JSONNode ToJson()
    {
        var json = JSONNode.Object();
        json[MaxPriceKey] = maxPurchasedPrice;
        if (PurchasesModule.Granted.Count > 0)
            json[TransactionsKey] = JSONNode.Array(PurchasesModule.Granted.Select(static id => (JSONNode)id));
        return json;
    }

    public void FromJson(JSONNode json)
    {
        // Without data, the current price and grants stay. Otherwise both are replaced, not
        // merged, so loading has to come before new purchases are recorded.
        if (json.IsAbsent())
            return;
        maxPurchasedPrice = json[MaxPriceKey].AsDouble();
        PurchasesModule.Granted = [.. json[TransactionsKey].Select(static id => id.Text ?? "")];
    }

    /// <summary>
    /// The constructor reads this back under the same key.
    /// </summary>
    public Save ToSave() => new(StateKey, State.EncodeData().ToString());

    public void SaveStates() => saveManager.SaveState();

    /// <summary>
    /// Ends the requests and the pause listener along with their object. It stores nothing itself,
    /// so unsaved changes need SaveStates first.
    /// </summary>
    public void Dispose() => hidden.Destroy();

    private JSONNode VersionParameters()
    {
        var parameters = JSONNode.Object();
        if (State.FirstSave)
            parameters["first"] = "1";
        if (State.Configuration.ForceFilesCheck)
            parameters["force_files"] = "1";
        foreach (var module in State.Modules)
            module.AddParametersToServerGlobalRequestParameters(parameters);
        return parameters;
    }

    /// <summary>
    /// Records the lost connection in State and passes the failure on unchanged, so that
    /// VersionCheck can return it directly.
    /// </summary>
    private Reply<Null> Offline(Failure failure)
    {
        State.NoInternetConection = true;
        return failure;
    }

    private async Task SendAppAdditionalInfo()
    {
        Logger.LogMessage("Sending additional app info");
        // Only success is logged here, as NetworkBehaviour logs failures itself.
        if ((await network.SendAdditionalAppInfo()).Succeeded)
            Logger.LogMessage("Additional App Info sent");
    }

    private void OnPauseApplication()
    {
        Logger.LogMessage("Pause Application");
        SaveStates();
    }

    private void OnResumeApplication()
    {
        Logger.LogMessage("Resume Application");
        if (isLaunchProcessed && State.Configuration.VersionCheckOnResume)
            VersionCheck().Forget();
        // Runs on each resume, whether or not a version check was started, and doesn't wait for
        // that check.
        CodesModule.CheckPendingBonusData(onResume: true).Forget();
    }
}
