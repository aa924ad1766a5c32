/*
 * Checks in which order FeatureStorage starts features, and how an attempt ends when one is slow,
 * fails, throws or waits in a circle. Make builds features that note their name in started and
 * succeed at once; tests replace OnStart to hold one back or let it fail. Start begins an attempt
 * and runs the host, and each finished attempt raises successes or failures. xUnit creates a new
 * instance for each test case, so these fields begin afresh.
 */
using static Tarrowind.GameCore.Features.FeatureDependencyType;

namespace Tarrowind.GameCore.Tests.Frame;

public class FeatureStorageTests
{
    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));
    private readonly Root root = new();
    private readonly List<string> started = [];
    private int successes, failures;

    public FeatureStorageTests() => host.Show(new SceneObject { Components = [root] });

    [Fact]
    public void Features_start_in_their_order_once_those_they_need_have_started()
    {
        // Save needs Referrals and Clans, and Settings needs DevMode. Clans and DevMode are not in
        // the storage and must hold nobody up, just as the null entry must do no harm.
        TestFeature slow = Make(Referrals), first = Make(FeatureDependencyType.Save, Referrals, Clans);
        TestFeature second = Make(Settings, DevMode), third = Make(Alerts);
        // Notes the start but does not succeed, so Save has to wait while Settings and Alerts go
        // ahead.
        slow.OnStart = feature => started.Add(feature.Name);
        var storage = new FeatureStorage([null, first, second, third, slow]);

        Start(storage);
        Assert.Equal(["Settings", "Alerts", "Referrals"], started);

        slow.Succeed();
        host.Run(0.1f);
        Assert.Equal(["Settings", "Alerts", "Referrals", "Save"], started);
        Assert.Equal((1, 0), (successes, failures));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_failure_a_new_attempt_waits_for_what_is_still_starting_and_starts_anew_what_failed(bool throws)
    {
        TestFeature done = Make(Alerts), slow = Make(Referrals), failing = Make(Chronometer);
        var next = Make(FeatureDependencyType.Save, Chronometer);
        // Neither succeeds nor fails, so this feature is still starting when the first attempt
        // ends.
        slow.OnStart = static _ => { };
        failing.OnStart = feature =>
        {
            if (feature.Starts > 1)
                feature.Succeed();
            else if (throws)
                throw new FormatException("The configuration is broken.");
            else
                feature.Fail();
        };
        var storage = new FeatureStorage([done, slow, failing, next]);

        Start(storage);
        Assert.Equal((0, 1), (successes, failures));

        Start(storage);
        // The counts have not moved because the second attempt is still waiting for slow.
        Assert.Equal((0, 1), (successes, failures));
        slow.Succeed();
        host.Run(0.1f);

        Assert.Equal((1, 1), (successes, failures));
        // Only the failed feature is started twice. The last one needs Chronometer, so it is first
        // started in the second attempt.
        Assert.Equal([1, 1, 2, 1], new[] { done, slow, failing, next }.Select(feature => feature.Starts));
    }

    [Fact]
    public void A_feature_that_fails_between_two_attempts_is_started_by_the_next_one()
    {
        TestFeature slow = Make(Referrals), failing = Make(Chronometer);
        slow.OnStart = feature =>
        {
            if (feature.Starts > 1)
                feature.Succeed();
        };
        failing.OnStart = feature => (feature.Starts > 1 ? (Action)feature.Succeed : feature.Fail)();
        var storage = new FeatureStorage([slow, failing]);
        Start(storage);

        // The first attempt has already ended through the other feature, so this failure comes
        // while none is running and must not be counted again.
        slow.Fail();
        host.Run(0.1f);
        Assert.Equal(1, failures);

        Start(storage);
        Assert.Equal((1, 1), (successes, failures));
    }

    /// <summary>
    /// A cancellation can end a task as cancelled instead of faulted, so it is tried beside an
    /// ordinary error. Both must count as a failure.
    /// </summary>
    [Theory]
    [InlineData(typeof(IOException))]
    [InlineData(typeof(TaskCanceledException))]
    public void A_feature_that_throws_long_after_its_start_fails_the_attempt(Type error)
    {
        var slow = new TestFeature(Referrals) { OnStart = static _ => { } };
        Start(new FeatureStorage([slow]));

        slow.Throw((Exception)Activator.CreateInstance(error)!);
        host.Run(0.1f);

        Assert.Equal((0, 1, InitializeState.NotInitialized), (successes, failures, slow.InitState));
    }

    [Fact]
    public void Features_that_wait_for_each_other_fail_instead_of_waiting_for_ever()
    {
        const FeatureDependencyType Saves = FeatureDependencyType.Save;
        // Save needs Clans, Clans needs Referrals, and Referrals needs Save. Alerts needs nothing,
        // yet it is not started either.
        Start(new FeatureStorage([Make(Alerts), Make(Saves, Clans), Make(Clans, Referrals), Make(Referrals, Saves)]));

        Assert.Equal((0, 1), (successes, failures));
        Assert.Empty(started);
    }

    private TestFeature Make(FeatureDependencyType type, params FeatureDependencyType[] mask) => new(type, mask)
    {
        OnStart = feature =>
        {
            started.Add(feature.Name);
            feature.Succeed();
        },
    };

    private void Start(FeatureStorage storage)
    {
        // Not awaited, because the attempt may need the host to run. One that is still open after
        // this run goes on in later runs and changes the counts then.
        Count().Forget();
        host.Run(0.1f);

        async Task Count()
        {
            if ((await storage.Initialize(new FeaturesInitOptions(), root)).Succeeded)
                successes++;
            else
                failures++;
        }
    }

    private sealed class Root : Component;
}
