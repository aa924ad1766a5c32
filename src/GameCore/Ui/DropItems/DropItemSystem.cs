namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>
/// Makes won items pop out, hover for a moment and fly to their counters, one after another.
/// </summary>
public sealed class DropItemSystem : Widget
{
    private const int MaxItems = 15;

    private const float PauseBetweenItems = 0.1f, AppearSeconds = 0.3f, HoverSeconds = 0.2f;
    private const float FlightSeconds = 0.6f, FadeOutSeconds = 0.03f;

    private readonly DropItemSystemConfiguration config;
    private readonly List<DropItemView> flying = [];

    /// <summary>The latest first: that is the order in which they are asked to accept items.</summary>
    private readonly List<DropItemReceiver> receivers = [];
    private readonly List<DropItemViewBuilder> viewBuilders = [];

    internal DropItemSystem(DropItemSystemConfiguration config)
    {
        this.config = config;
        Anchor = Anchor.Fill;
    }

    public void RegisterReceiver(DropItemReceiver receiver) => PutFirst(receivers, receiver);

    /// <summary>Also destroys the items on their way to the receiver, as its page may just have closed.</summary>
    public void UnregisterReceiver(DropItemReceiver receiver)
    {
        receivers.Remove(receiver);
        foreach (var view in flying)
            if (view.Receiver == receiver)
                view.Destroy();
        flying.RemoveAll(static view => view.IsGone);
    }

    public void RegisterViewBuilder(DropItemViewBuilder builder) => PutFirst(viewBuilders, builder);

    public void UnregisterViewBuilder(DropItemViewBuilder builder) => viewBuilders.Remove(builder);

    /// <param name="dropItem">The items, and where they start.</param>
    /// <param name="receiver">Where the items fly to; by default, the first receiver that accepts them.</param>
    /// <param name="parent">Holds the items, and destroys them with itself. By default, a layer in front of every screen.</param>
    /// <param name="maxItemsAmount">
    /// How many items, of all drops together, may be on their way at once; -1 for the default.
    /// </param>
    /// <param name="overrideItemsCount">The exact number of items, even above the maximum; 0 for a random number.</param>
    public void DropItem(
        DropItemData dropItem, DropItemReceiver? receiver = null, Widget? parent = null,
        int maxItemsAmount = -1, int overrideItemsCount = 0)
    {
        if (!IsRunning || viewBuilders.Find(builder => builder.DropTag == dropItem.DropTag) is not { } builder)
            return;
        parent ??= this;
        receiver ??= receivers.Find(known => known.DropTag == dropItem.DropTag && known.TypeEquals(dropItem));

        flying.RemoveAll(static view => view.IsGone);
        var count = overrideItemsCount != 0
            ? overrideItemsCount
            : Math.Min(dropItem.RandomItemsCount, (maxItemsAmount == -1 ? MaxItems : maxItemsAmount) - flying.Count);
        var pause = dropItem.PauseBetweenItems == -1 ? PauseBetweenItems : dropItem.PauseBetweenItems;
        var radius = dropItem.SeparationRadius == 0 ? config.SeparationRadius : dropItem.SeparationRadius;
        var start = parent.FromScreen(dropItem.OnScreen);
        for (var i = 0; i < count && builder.TakeItem(dropItem, parent) is { } view; i++)
        {
            flying.Add(view);
            view.Receiver = receiver;
            view.Position = start;
            view.Scale = Vector2.Zero;
            Hover(view, start + radius * PointInCircle(), pause * i, HoverSeconds + pause * count,
                () => Fly(view, builder));
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var view in flying)
            view.Destroy();
    }

    /// <summary>All items of a drop hover equally long, so that they leave as they came: one by one.</summary>
    private void Hover(DropItemView view, Vector2 place, float wait, float seconds, Action then)
    {
        var sinking = float.Lerp(config.MinPauseMoveSpeed, config.MaxPauseMoveSpeed, Random.Shared.NextSingle()) * seconds;
        view.Sequence()
            .Pause(wait)
            .Then(view.SlideTo(place, AppearSeconds))
            .Meanwhile(view.ScaleTo(1, AppearSeconds / 2))
            .Meanwhile(view.FadeTo(1, AppearSeconds / 2))
            .Then(view.SlideToY(place.Y - sinking, seconds))
            .Then(then);
    }

    private void Fly(DropItemView view, DropItemViewBuilder builder)
    {
        var parent = (Widget)view.Parent!;
        view.FadeTo(0, FadeOutSeconds).After(FlightSeconds - FadeOutSeconds);
        view.SlideTo(view.Receiver is { } receiver ? parent.FromScreen(receiver.DropPosition) : parent.Size / 2, FlightSeconds)
            .With(Ease.InExpo).OnEnd(() => Deliver(view, builder));
    }

    private void Deliver(DropItemView view, DropItemViewBuilder builder)
    {
        flying.Remove(view);
        if (!viewBuilders.Contains(builder))
        {
            view.Destroy();
            return;
        }

        builder.AddItem(view);
        var receiver = view.Receiver;
        // The view will be reused, and must not keep a closed scene in memory.
        view.Receiver = null;
        if (receiver == null)
            return;
        Stage.Sound.Play(Sounds.Clink);
        receiver.ItemDelivered();
    }

    private static void PutFirst<T>(List<T> list, T item)
    {
        list.Remove(item);
        list.Insert(0, item);
    }

    private static Vector2 PointInCircle()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        // The square root spreads the points evenly. Without it, they'd crowd in the middle.
        return new Vector2(cos, sin) * MathF.Sqrt(Random.Shared.NextSingle());
    }
}
