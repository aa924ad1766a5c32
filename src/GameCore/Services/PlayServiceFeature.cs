using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Services;

public sealed record PlayServiceFeatureConfig
{
    /// <summary>Whether to skip the sign-in at the start if the player cancelled the last one.</summary>
    public bool DoNotReconnectToTheSaveCloud { get; init; } = true;
}

/// <summary>Signs the player in to the system's game service, which also keeps the copy of the save in the cloud.</summary>
public sealed class PlayServiceFeature(PlayServiceFeatureConfig config, Stage stage)
    : Feature(FeatureDependencyType.PlayService, "Play service feature")
{
    private const string LastStateKey = "last_state_authenticated_play_service", CancelledState = "Authentication canceled";

    /// <summary>How long the start waits for the sign-in, which may still succeed later.</summary>
    private const float SignInSeconds = 10;

    /// <summary>Signs the player in, at the start or when they ask for it later.</summary>
    /// <returns>Whether the sign-in succeeded.</returns>
    public static async Task<bool> SignIn(PlatformServices platform)
    {
        var reply = await Replies.Caught(platform.SignIn.SignIn);
        platform.Preferences.Set(LastStateKey, reply.Value ?? reply.Message ?? "");
        return reply.Succeeded;
    }

    /// <summary>Always succeeds: the game is playable without the service.</summary>
    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        if (!config.DoNotReconnectToTheSaveCloud || stage.Platform.Preferences.Text(LastStateKey) != CancelledState)
            await stage.Within<bool>(SignInSeconds, async () => await SignIn(stage.Platform));
        return Null.Value;
    }
}
