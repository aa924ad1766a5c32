using Tarrowind.Bulwarth.Battle.View;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The display over the field: health bars, tasks, the commandant's hands, boosters and the pause button.</summary>
public sealed class HeadUpDisplay : Widget, IUpdate
{
    private const int MostHands = 2;

    private readonly BattleSession battle;
    private readonly Label wave = new()
    {
        Position = new Vector2(0, 1), Style = Theme.Bright(15.5f) with { Case = LetterCase.Upper, Drop = 0 },
    };

    private readonly Picture danger = new(Sprites.Battle.Hud.Danger) { Anchor = Anchor.Fill, Alpha = 0 };

    public HeadUpDisplay(BattleSession battle, BattleScreenSystem screens)
    {
        this.battle = battle;
        var world = battle.World;
        Filter home = world.Filter<GoHome>().Without<Commandant>();
        Filter commandants = world.Filter<Inventory>();
        var slots = world.Get<Inventory>(commandants.First).slots;
        Hands = [.. slots.Select(slot => new InventoryButtonView(world, slot))];
        Boosters = [Booster(BoosterType.MagicWand), Booster(BoosterType.Hurricane)];

        Tasks = [.. battle.Tasks.Select(static task => new TaskView(task))];

        Anchor = Anchor.Fill;
        Add(danger);
        for (var i = 0; i < Tasks.Count; i++)
        {
            var row = Put(Tasks[i], 6, 354 - i * 32);
            row.Pivot = new Vector2(0, 0.5f);
            row.Clicked += screens.ShowTaskScreen;
        }

        Put(Enemies, 193, 354);
        Put(CastleName(battle.Save.Castle), 334, 338);
        Put(new Picture(Sprites.Battle.Hud.Ribbon) { Children = [wave] }, 334, 355);
        Put(Wall, 473, 354);
        Put(Gold, 585, 354);
        Put(new ButtonView(Sprites.Battle.Hud.Pause), 645, 354).Clicked += screens.ShowPauseScreen;

        Tools = Add(new Row
        {
            Anchor = Anchor.BottomLeft, Position = new Vector2(6, 6), Spacing = 4,
            Children = [.. Boosters, new GoHomeButtonView(world, home.First), .. Hands],
        });
        if (Hands.Count < MostHands)
            Tools.Add(new LockedHandView(battle.Config.data.secondSlotUnlockWave));
    }

    /// <summary>The bottom row: boosters, the recall button and the commandant's hands.</summary>
    public Row Tools { get; }

    public ArmyHealthProgressView Enemies { get; } = ArmyHealthProgressView.OfEnemies();

    public ArmyHealthProgressView Wall { get; } = ArmyHealthProgressView.OfWall();

    /// <summary>Warns that the wall won't hold much longer.</summary>
    public bool IsInDanger
    {
        set
        {
            if (Wall.IsInDanger == value)
                return;
            Wall.IsInDanger = value;
            danger.KillTweens();
            if (value)
                danger.FadeTo(1, 0.56f).With(Ease.InOutSine).Repeat(swings: true);
            else
                danger.FadeTo(0, 0.3f);
        }
    }

    /// <summary>The number of the wave, counted from 1 in each castle.</summary>
    public int Wave
    {
        set => wave.Text = Phrase.Words("{0} {1}", Texts.BattlePauseWave, value);
    }

    public CurrencyTextView Gold { get; } = new();

    public IReadOnlyList<InventoryButtonView> Hands { get; }

    public IReadOnlyList<BoosterButtonView> Boosters { get; }

    public IReadOnlyList<TaskView> Tasks { get; }

    /// <summary>Keeps the red glow at the edges of the visible field, whatever shape the window has.</summary>
    public void Update()
    {
        if (danger.Alpha <= 0)
            return;
        var seen = GetUpwards<Canvas>()!.Visible;
        danger.SizeDelta = new Vector2(-2 * Math.Clamp(seen.X, Beams.Left, 0), -2 * seen.Y);
    }

    protected override void OnFirstFrame()
    {
        Bind(battle.State.BattleWon, LeaveWhen);
        Bind(battle.State.BattleDefeated, LeaveWhen);

        // Fades out, as the result page has its own counters.
        void LeaveWhen(bool isDecided)
        {
            if (isDecided)
                this.FadeTo(0, 0.3f).InRealTime();
        }
    }

    private BoosterButtonView Booster(BoosterType type)
    {
        Filter boosters = battle.World.Filter<Booster>();
        foreach (var booster in boosters)
            if (battle.World.Get<Booster>(booster).type == type)
                return new BoosterButtonView(battle.World, booster, type, battle.Config.Booster(type).unlockWave);
        throw new InvalidOperationException($"This battle has no {type}.");
    }

    /// <summary>Names the castle below the wave's number, which starts at 1 in each castle.</summary>
    private static Pill CastleName(int castle) => new(Theme.Outline, radius: 5)
    {
        Padding = new Insets(8, 5, 8, 1),
        Children =
        [
            new Label(Texts.CityCastle(castle))
            {
                Style = new TextStyle(9, Weight.Black) { Color = Theme.Gold, Case = LetterCase.Upper },
            },
        ],
    };

    /// <summary>Adds the piece with its middle at this point.</summary>
    private T Put<T>(T piece, float x, float y) where T : Widget => Add(piece.At(x, y));
}
