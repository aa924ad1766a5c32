/*
 * Shows a queue number that SequenceIndicationViewSystem writes into Order on each run; a tap only
 * marks the place with ForceClicked, and the number goes when 0 is written.
 */
namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>The number of a building or tower in the commandant's queue. A tap removes it.</summary>
public sealed class SequenceIndicator : SceneObject
{
    private static readonly TextStyle digits = Theme.Bright(12);

    private readonly Label counter = new() { Style = digits };

    public SequenceIndicator(BattleWorld world, Entity place)
    {
        // Matches the initial Order of 0. The setter ignores a 0 written then, so it would not
        // hide the badge.
        Active = false;
        Add(new Picture(Sprites.Battle.Signs.Order));
        Add(counter);
        TapArea = Add(new TapArea(17, TakeOut) { IgnoresDoubleClicks = true });

        void TakeOut()
        {
            if (place.IsAlive)
                world.Add<ForceClicked>(place);
        }
    }

    public TapArea TapArea { get; }

    /// <summary>Position in the queue, from 1; 0 if not queued.</summary>
    public int Order
    {
        get;
        set
        {
            if (field == value)
                return;
            var isNew = field == 0;
            field = value;
            Active = value > 0;
            if (!Active)
                return;

            counter.Text = value.ToString();
            // An earlier tween still running would fight the new one over Scale.
            this.KillTweens();
            // A new number grows from 0.3; a changed one, say 2 to 1, shrinks from 1.25.
            Scale = new Vector2(isNew ? 0.3f : 1.25f);
            this.ScaleTo(1, 0.22f).With(Ease.OutBack);
        }
    }
}
