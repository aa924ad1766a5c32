namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>Starts, fails or waits as the test wants.</summary>
public sealed class TestFeature(FeatureDependencyType type, params FeatureDependencyType[] mask) : Feature(type, type.ToString())
{
    private Block? succeed;
    private FailBlock? fail;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask => mask;

    /// <summary>Told of every start.</summary>
    public Action<TestFeature> OnStart { get; set; } = static feature => feature.Succeed();

    public int Starts { get; private set; }

    public void Succeed()
    {
        Initialized();
        succeed.SafeInvoke();
    }

    public void Fail() => fail.SafeInvoke(7, "No luck");

    protected override void InitProcess(
        FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail)
    {
        Starts++;
        (succeed, fail) = (onSuccess, onFail);
        OnStart(this);
    }
}
