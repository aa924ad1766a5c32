using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Services;

public sealed record PlayServiceFeatureConfig
{
    /// <summary>A player who once said no to signing in is not asked again at every start.</summary>
    public bool DoNotReconnectToTheSaveCloud { get; init; } = true;
}

/// <summary>Signs the player in to the system's game service, which also keeps the copy of the save in the cloud.</summary>
public sealed class PlayServiceFeature(PlayServiceFeatureConfig config, Stage stage)
    : Feature(FeatureDependencyType.PlayService, "Play service feature")
{
    private const string LastStateKey = "last_state_authenticated_play_service", CancelledState = "Authentication canceled";

    /// <summary>How long the start waits for the sign-in, which may still succeed later.</summary>
    private const float SignInSeconds = 10;

    /// <summary>Used at the start, and when the player wants to connect later on.</summary>
    /// <returns>Whether it worked.</returns>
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
