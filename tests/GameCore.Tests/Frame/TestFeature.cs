/*
 * A feature whose start is settled by the test, either inside OnStart or later through Succeed,
 * Fail or Throw.
 */
namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>Starts, fails or waits as the test wants.</summary>
public sealed class TestFeature(FeatureDependencyType type, params FeatureDependencyType[] mask) : Feature(type, type.ToString())
{
    private TaskCompletionSource<Reply<Null>> start = new();

    public override IReadOnlyList<FeatureDependencyType> DependencyMask => mask;

    /// <summary>Called at every start.</summary>
    public Action<TestFeature> OnStart { get; set; } = static feature => feature.Succeed();

    public int Starts { get; private set; }

    public void Succeed() => start.SetResult(Null.Value);

    public void Fail() => start.SetResult(new Failure(7, "No luck"));

    public void Throw(Exception error) => start.SetException(error);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        Starts++;
        // Must precede OnStart, which may settle the task at once. A source can be completed only
        // once, so each start needs a new one.
        start = new();
        OnStart(this);
        return start.Task;
    }
}
