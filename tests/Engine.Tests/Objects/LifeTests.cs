/*
 * Pins down the order in which scene objects, their components and awaited code are called, and
 * what ends them. Most tests let Writer components and async methods add lines to one diary, step
 * the headless host frame by frame and compare the lines, so a changed order fails as surely as a
 * lost call. Errors are tested in two ways: a default host throws them out of NextFrame, while a
 * forgiving one reports them through Stage.Failed and carries on.
 */
using R3;
using Tarrowind.Engine.Time;

namespace Tarrowind.Engine.Tests.Objects;

public sealed class LifeTests
{
    private readonly HeadlessHost host = new();
    private readonly List<string> diary = [];

    [Fact]
    public void Callbacks_come_parents_first_and_all_creations_before_any_first_frame()
    {
        host.Stage.Root.Add(new SceneObject
        {
            Components = [new Writer(diary, "parent")],
            Children = [new SceneObject { Components = [new Writer(diary, "child")] }],
        });
        // Creation and enabling happen inside Add, before any frame. The parent gets both calls
        // before the child gets its first.
        Assert.Equal(["parent created", "parent enabled", "child created", "child enabled"], diary);

        diary.Clear();
        // Each phase goes through the whole tree before the next one starts, so a parent's late
        // update can rely on its children's updates.
        host.NextFrame();
        Assert.Equal(["parent first", "child first", "parent update", "child update", "parent late", "child late"], diary);
    }

    [Fact]
    public void A_hidden_object_is_created_when_it_is_shown_and_rests_while_any_parent_is_hidden()
    {
        var writer = new Writer(diary, "it");
        var child = new SceneObject { Components = [writer] };
        var parent = host.Stage.Root.Add(new SceneObject { Active = false, Children = [child] });
        host.NextFrame();
        Assert.Empty(diary);

        // Creation happens once, on the first showing, and each switch is reported at once. The
        // first frame callback waits for NextFrame, so hiding the object before that doesn't use
        // it up.
        parent.Active = true;
        parent.Active = false;
        parent.Active = true;
        host.NextFrame();
        Assert.Equal(["it created", "it enabled", "it disabled", "it enabled", "it first", "it update", "it late"], diary);

        diary.Clear();
        // The component's own switch works like the object's: the frame in between adds nothing,
        // and neither creation nor the first frame callback is repeated.
        writer.Enabled = false;
        host.NextFrame();
        writer.Enabled = true;
        host.NextFrame();
        Assert.Equal(["it disabled", "it enabled", "it update", "it late"], diary);
    }

    [Fact]
    public void Destroying_ends_everything_that_belongs_to_the_object_at_the_end_of_the_frame()
    {
        var values = new ReactiveProperty<int>(1);
        var seen = new List<int>();
        var writer = new Writer(diary, "it");
        var child = new SceneObject { Components = [writer] };
        var parent = host.Show(new SceneObject { Children = [child] });
        // Binding passes on the current value at once, which is why seen holds 1 before anything
        // changes.
        writer.Bind(values, seen.Add);
        // Taken while the writer is alive, so that the token itself can be checked after the end.
        var life = writer.Life;
        diary.Clear();

        // Destroying disables the object and marks its children as gone at once, but it stays in
        // the tree until the frame ends. The second call must not disable it again.
        parent.Destroy();
        parent.Destroy();
        Assert.True(child.IsGone);
        Assert.Contains(parent, host.Stage.Root.Children);
        Assert.Equal(["it disabled"], diary);

        host.NextFrame();
        values.Value = 2;
        Assert.DoesNotContain(parent, host.Stage.Root.Children);
        Assert.Equal(["it disabled", "it destroyed"], diary);
        Assert.Equal([1], seen);
        Assert.True(life.IsCancellationRequested);
    }

    [Fact]
    public void An_error_in_one_callback_leaves_the_others_running()
    {
        var forgiving = new HeadlessHost { IsForgiving = true };
        var errors = 0;
        forgiving.Stage.Failed += _ => errors++;
        // Clumsy stands before the writer, so its error comes first and would cut off the writer's
        // update if it weren't caught. It isn't switched off either: two frames give two errors.
        forgiving.Stage.Root.Add(new SceneObject { Components = [new Clumsy(), new Writer(diary, "it")] });

        forgiving.NextFrame();
        forgiving.NextFrame();

        Assert.Equal(2, errors);
        Assert.Equal(2, diary.Count(line => line == "it update"));
    }

    [Fact]
    public void An_error_in_what_a_stream_calls_is_heard_and_the_others_are_still_called()
    {
        using var stream = new Subject<int>();
        stream.Subscribe(static _ => throw new InvalidOperationException("Oops"));
        stream.Subscribe(_ => diary.Add("told"));
        host.NextFrame();

        // OnNext returns normally although the first subscriber throws. The error is kept for the
        // host, whose next frame throws it inside an AggregateException.
        stream.OnNext(1);

        Assert.Throws<AggregateException>(host.NextFrame);
        Assert.Equal(["told"], diary);
    }

    [Fact]
    public void An_error_in_what_a_destroyed_object_owned_ends_neither_the_game_nor_the_other_objects()
    {
        var forgiving = new HeadlessHost { IsForgiving = true };
        var owner = forgiving.Show(new SceneObject { Components = [new Writer(diary, "it")] });
        // The owned disposable throws when its owner is destroyed, in the same frame in which the
        // other object has to leave the tree.
        owner.Own(R3.Disposable.Create(() => throw new InvalidOperationException("Clumsy")));
        var other = forgiving.Show(new SceneObject());

        owner.Destroy();
        other.Destroy();
        forgiving.NextFrame();

        Assert.Equal("it destroyed", diary[^1]);
        Assert.DoesNotContain(other, forgiving.Stage.Root.Children);
    }

    [Fact]
    public void Awaited_code_starts_at_once_waits_in_its_own_time_and_ends_with_its_owner()
    {
        var owner = host.Show(new SceneObject());
        // An async method runs synchronously up to its first await, so "begun" is written without
        // a frame.
        Play().Forget();
        Assert.Equal(["begun"], diary);

        // With the clock's scale at 0, a wait for the next frame still ends, but a wait in seconds
        // makes no progress. It needs the 0.6 seconds that follow.
        host.Stage.Clock.Scale = 0;
        host.Run(1);
        Assert.Equal(["begun", "next frame"], diary);
        host.Stage.Clock.Scale = 1;
        host.Run(0.6f);
        Assert.Equal(["begun", "next frame", "half a second"], diary);

        // Hiding the owner ends its awaited code for good. Showing it again doesn't revive the
        // wait, although two seconds are more than the half second it asked for.
        owner.Active = false;
        owner.Active = true;
        host.Run(2);
        Assert.Equal(3, diary.Count);

        async Task Play()
        {
            diary.Add("begun");
            await owner.NextFrame();
            diary.Add("next frame");
            await owner.WaitFor(Wait.Seconds(0.5f));
            diary.Add("half a second");
            await owner.WaitFor(Wait.RealSeconds(0.5f));
            diary.Add("never");
        }
    }

    [Fact]
    public void Awaited_code_has_two_turns_in_a_frame()
    {
        host.Show(new SceneObject { Components = [new Writer(diary, "it")] });
        diary.Clear();
        // The end of the frame is asked for first and still comes last: the kind of wait decides
        // the turn, not the order of the calls. A wait of 0 seconds ends between the updates and
        // the late updates.
        WriteAfter(Wait.EndOfFrame, "end").Forget();
        WriteAfter(Wait.Seconds(0), "awaited").Forget();

        host.NextFrame();

        Assert.Equal(["it update", "awaited", "it late", "end"], diary);

        async Task WriteAfter(Wait wait, string line)
        {
            await host.Stage.Root.WaitFor(wait);
            diary.Add(line);
        }
    }

    [Fact]
    public void Awaited_code_ends_with_its_owner_even_within_a_frame_and_an_error_ends_only_the_code_that_threw_it()
    {
        var forgiving = new HeadlessHost { IsForgiving = true };
        var errors = 0;
        forgiving.Stage.Failed += _ => errors++;
        var first = forgiving.Show(new SceneObject());
        var second = forgiving.Show(new SceneObject());
        // The loops resume in the order they were started. The first destroys both owners, so the
        // second must not resume although its wait ends in the same frame. The next frame has only
        // "other" left, as "clumsy" ended with its own error. The two cancelled loops don't count
        // as errors.
        Repeat(first, "first", () =>
        {
            first.Destroy();
            second.Destroy();
        }).Forget();
        Repeat(second, "second", static () => { }).Forget();
        Repeat(forgiving.Stage.Root, "clumsy", static () => throw new InvalidOperationException("Oops")).Forget();
        Repeat(forgiving.Stage.Root, "other", static () => { }).Forget();

        forgiving.NextFrame();
        forgiving.NextFrame();

        Assert.Equal(["first", "clumsy", "other", "other"], diary);
        Assert.Equal(1, errors);

        async Task Repeat(SceneObject owner, string line, Action act)
        {
            while (true)
            {
                await owner.NextFrame();
                diary.Add(line);
                act();
            }
        }
    }

    [Fact]
    public void An_awaited_delay_comes_back_to_the_main_loop()
    {
        host.NextFrame();
        _ = Follow();

        // After 0.4 seconds the delay of 0.5 is still running, after 0.6 it is over. The thread's
        // number shows that the code resumed on the thread that runs the host, where scene objects
        // may be touched.
        host.Run(0.4f);
        Assert.Empty(diary);
        host.Run(0.2f);
        Assert.Equal([$"on thread {Environment.CurrentManagedThreadId}"], diary);

        async Task Follow()
        {
            await host.Stage.Delay(0.5f);
            diary.Add($"on thread {Environment.CurrentManagedThreadId}");
        }
    }

    /// <summary>
    /// Writes down each callback under its name. The diary is handed in, as a nested class has no
    /// access to the test's instance fields.
    /// </summary>
    private sealed class Writer(List<string> diary, string name) : Component, IUpdate, ILateUpdate
    {
        public void Update() => diary.Add($"{name} update");

        public void LateUpdate() => diary.Add($"{name} late");

        protected override void OnCreated() => diary.Add($"{name} created");

        protected override void OnEnabled() => diary.Add($"{name} enabled");

        protected override void OnFirstFrame() => diary.Add($"{name} first");

        protected override void OnDisabled() => diary.Add($"{name} disabled");

        protected override void OnDestroyed() => diary.Add($"{name} destroyed");
    }

    private sealed class Clumsy : Component, IUpdate
    {
        public void Update() => throw new InvalidOperationException("Oops");
    }
}
