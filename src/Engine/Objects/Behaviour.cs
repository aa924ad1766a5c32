using R3;

namespace Tarrowind.Engine.Objects;

/// <summary>Gets a call in every frame while active.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>Gets a second call in every frame, after all updates, awaited code and tweens.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>Gets a last call in every frame, when everything has moved and is about to be laid out and drawn.</summary>
public interface IBeforeLayout
{
    void BeforeLayout();
}

/// <summary>The base of scene objects and their components: callbacks from creation to destruction.</summary>
public abstract class Behaviour
{
    private CancellationTokenSource? life;
    private DisposableBag owned;

    private bool created;

    /// <summary>Active together with all its parents, and on a stage.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Destroyed, or about to be at the end of this frame. Changes to it are harmless, but no longer show.</summary>
    public bool IsGone { get; internal set; }

    /// <summary>The stage it belongs to. Throws if it has not been put on one yet.</summary>
    public Stage Stage => StageOrNone ?? throw new InvalidOperationException($"{this} is not on a stage yet.");

    /// <summary>Cancelled when this is destroyed: for tasks that should end with it.</summary>
    public CancellationToken Life
    {
        get
        {
            life ??= new CancellationTokenSource();
            if (IsGone)
                life.Cancel();
            return life.Token;
        }
    }

    internal abstract Stage? StageOrNone { get; }

    /// <summary>Its first frame has begun, so it takes part in updates.</summary>
    internal bool IsStarted { get; private set; }

    /// <summary>One bit for each of the stage's callback lists that it is in.</summary>
    internal byte Turns;

    /// <summary>Disposes the subscription, or whatever else is given, when this is destroyed.</summary>
    public T Own<T>(T disposable) where T : IDisposable
    {
        if (IsGone)
            disposable.Dispose();
        else
            owned.Add(disposable);
        return disposable;
    }

    /// <summary>Subscribes until this is destroyed. A reactive property sends its current value at once.</summary>
    public void Bind<T>(Observable<T> source, Action<T> show) => Own(source.Subscribe(show));

    /// <summary>
    /// Completes when the wait is over. If this is disabled or destroyed before, the task never completes, and the code that
    /// awaits it stops there.
    /// </summary>
    public Task WaitFor(Wait wait) => Stage.Waits.Add(this, wait);

    /// <inheritdoc cref="WaitFor"/>
    public Task NextFrame() => WaitFor(Wait.NextFrame);

    /// <summary>Called once, when it first becomes active: parents before children.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Called each time it becomes active, the first time directly after <see cref="OnCreated"/>.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>
    /// Called once, before its first update. By then, everything active that was added together with it has been created.
    /// </summary>
    protected virtual void OnFirstFrame() { }

    protected virtual void OnDisabled() { }

    /// <summary>Called once, at the end of the frame in which it was destroyed, if it was ever active.</summary>
    protected virtual void OnDestroyed() { }

    internal void SetRunning(bool run)
    {
        if (run == IsRunning)
            return;

        var stage = Stage;
        IsRunning = run;
        if (run)
        {
            if (!created)
            {
                created = true;
                stage.Guard(this, static self => self.OnCreated());
            }

            stage.Guard(this, static self => self.OnEnabled());
            stage.Callbacks.Enter(this);
        }
        else
        {
            stage.Waits.Drop(this);
            stage.Guard(this, static self => self.OnDisabled());
        }
    }

    internal void BeginFirstFrame()
    {
        IsStarted = true;
        OnFirstFrame();
    }

    internal void End()
    {
        IsGone = true;
        if (StageOrNone is not { } stage)
        {
            Release();
            return;
        }

        stage.Guard(this, static self => self.Release());
        if (created)
            stage.Guard(this, static self => self.OnDestroyed());
    }

    /// <summary>Cancels and disposes what belongs to it. Both calls may run game code, which may throw.</summary>
    private void Release()
    {
        life?.Cancel();
        owned.Dispose();
    }
}
