/*
 * Builds one castle's site on the map, with the clouds for the locked state and the plate, buttons
 * and mine gauge for the open one. The constructor creates both states, and UpdateView picks
 * between them from the battle state. The map calls UpdateView for each castle before it appears,
 * and nothing here repeats it while the map is open. Only the mine gauge refreshes itself, through
 * its own Update.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.Controller.Map;

/// <summary>One castle on the map: in clouds while locked, else with its next wave, its mine and a button to go there.</summary>
public sealed class MapCastleController : SceneObject
{
    private const float PulseSeconds = 2;

    private readonly WorldManagers world;
    private readonly Label levelPlate = new() { Style = new TextStyle(12, Weight.Black) { Color = Theme.Cream } };
    private readonly SceneObject lockedState, buttonsContainer, glow;
    private readonly Figure commandant;

    /// <param name="choose">Called when the player chooses this castle.</param>
    /// <param name="takeGold">Called when the player wants to visit the castle's mine.</param>
    public MapCastleController(WorldManagers world, CastleBase data, SpriteId picture, Action choose, Action takeGold)
    {
        this.world = world;
        // Has to be set before Children, because the gauge built there receives Id to know whose
        // mine to read.
        Id = data.Id;
        // The lock text names the wave before the unlock level: a castle with unlockLevel 21 gets
        // 20. Both battle buttons call the same choose action and sit at the same spot, so
        // UpdateView must keep just one of them active.
        Children =
        [
            glow = Put(Sprites.Map.Glow, 0, 38),
            new Picture(picture)
            {
                StandsOnOrigin = true, IsHitTarget = true, Components = [new Bouncing(0, 0.05f), new Ticklish(Sounds.HandOver)],
            },
            commandant = new Figure(Figures.Commandant) { Position = new Vector2(73, -16), Scale = new Vector2(0.8f) },
            buttonsContainer = new SceneObject
            {
                Children =
                [
                    new Pill(Theme.Outline)
                    {
                        Position = new Vector2(0, -6), Height = 20, Spacing = 2, Padding = new Insets(5, 0, 9, 0),
                        Children = [new Picture(Sprites.Icons.Flag) { Width = 18 }, levelPlate],
                    },
                    AttackButton = new Button(Texts.MapAttack, choose)
                    {
                        Icon = Sprites.Icons.Swords, Size = new Vector2(120, 42), Position = new Vector2(0, -41),
                    },
                    BeatOffButton = new Button(Texts.MapBeatOff, choose)
                    {
                        Size = new Vector2(104, 38), Position = new Vector2(0, -41),
                        Components = [new Pulsing(PulseSeconds, () => IsNew) { Scale = 1.08f }],
                    },
                    MoneyController = new MapCountMoneyController(world.Mines, Id, takeGold) { Position = new Vector2(0, -85) },
                ],
            },
            lockedState = Clouded(Texts.MapCastleCommonLockedDesc(data.unlockLevel - 1)),
        ];
    }

    public int Id { get; }

    /// <summary>Shown at the castle that the player is in.</summary>
    public Button AttackButton { get; }

    /// <summary>Shown at every open castle except the one that the player is in.</summary>
    public Button BeatOffButton { get; }

    public MapCountMoneyController MoneyController { get; }

    /// <summary>
    /// NewCastle may return null, which equals no Id, so this is then false. The pulse and the
    /// button's look both read it.
    /// </summary>
    private bool IsNew => world.Battles.NewCastle(world.Config) == Id;

    /// <summary>
    /// Call this again after the chosen castle or the reached wave changes, or the site keeps
    /// showing the earlier state.
    /// </summary>
    public void UpdateView()
    {
        var isOpen = world.Battles.IsOpen(Id, world.Config);
        var isCurrent = world.Battles.Castle == Id;
        lockedState.Active = !isOpen;
        buttonsContainer.Active = isOpen;
        // Also true for a locked castle, where the inactive container hides the button anyway.
        BeatOffButton.Active = !isCurrent;
        // Glow and commandant lie outside the buttons' container, so they depend on the current
        // castle alone and not on isOpen.
        glow.Active = commandant.Active = AttackButton.Active = isCurrent;
        BeatOffButton.Look = IsNew ? ButtonLook.Go : ButtonLook.Neutral;
        levelPlate.Text = $"{world.Battles.NextWaveIn(Id, world.Config)}";
    }

    protected override void OnCreated() => commandant.Play("idle", loop: true);

    /// <summary>
    /// Covers the castle with five clouds, then adds the padlock and the reason after them.
    /// </summary>
    private static SceneObject Clouded(Phrase reason) => new()
    {
        Children =
        [
            Cloud(-48, 46, 0.67f), Cloud(48, 60, 0.62f), Cloud(-38, 4, 1), Cloud(38, 6, 1.04f), Cloud(0, -4, 1),
            new Picture(Sprites.Icons.Lock) { Width = 47, Position = new Vector2(0, 10) },
            new Pill(Theme.Outline.WithAlpha(0.88f), radius: 12)
            {
                Position = new Vector2(0, -40), Padding = new Insets(10, 5, 10, 5),
                Children =
                [
                    new Label(reason)
                    {
                        Style = new TextStyle(10.5f, Weight.Black) { Color = Theme.Cream, Case = LetterCase.Upper },
                        Align = Align.Center, MaxWidth = 128,
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// Clouds right of the middle are mirrored, so that the pairs don't look alike; the one at x =
    /// 0 isn't. Scale also feeds the drift: 0.67 gives 5 + 1.34 = 6.34 and 1 gives 7, so clouds of
    /// different sizes move differently.
    /// </summary>
    private static Picture Cloud(float x, float y, float scale) =>
        Put(Sprites.Map.Cloud, x, y, scale, mirrored: x > 0, new Drifting(5, 5 + scale * 2));
}
