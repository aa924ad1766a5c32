/*
 * Lets the player pick a slot and change what is worn in it. SelectSlot is the way in, both from
 * Show and from a tap on a slot: it sets currentSlot and rebuilds the cards for it. A card's
 * button leads to Wear or TakeOff, which change the ArtifactManager and then call React to save,
 * redraw and animate. What is worn isn't stored here: UpdateViews reads it from the manager each
 * time, so it must run after each change.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The commandant's dressing room: his four slots, and the artifacts that the player owns for the chosen one.</summary>
public sealed class ArtifactScreen : Screen
{
    private readonly ArtifactManager artifacts;
    private readonly GameConfiguration config;
    private readonly Action showWheel;
    private readonly ArtifactSlotController[] slots;
    private readonly Figure commandant = new(Figures.CommandantLarge) { Position = new(184, 89), Scale = new(1.36f) };
    private readonly Column artifactsRoot = new() { Spacing = 4, ExpandWidth = true, Padding = new Insets(3, 3, 11, 4) };
    private readonly ScrollView scrollRect;
    private readonly Widget noArtifactsPlate, shadow;
    private readonly Picture missing = new() { Width = 64, Alpha = 0.4f };
    private ArtifactSlotType currentSlot = ArtifactSlotType.Helmet;

    public ArtifactScreen(ArtifactManager artifacts, GameConfiguration config, Action showWheel)
    {
        this.artifacts = artifacts;
        this.config = config;
        this.showWheel = showWheel;
        // The columns at 79 and 289 lie 105 to either side of the commandant at 184. The order in
        // the array doesn't matter, as UpdateViews goes by SlotType.
        slots =
        [
            Slot(ArtifactSlotType.Helmet).At(79, 236), Slot(ArtifactSlotType.Medallion).At(289, 236),
            Slot(ArtifactSlotType.Body).At(79, 142), Slot(ArtifactSlotType.Boots).At(289, 142),
        ];
        Content = new Room(Texts.CityArtifacts, Hide,
        [
            Room.Layer(Sprites.Wardrobe.Chamber),
            new SceneObject { Children = [commandant] },
            .. slots,
            new Button(Texts.ArtifactsToWheel, ToStore)
            {
                Look = ButtonLook.Neutral, Icon = Sprites.Icons.Wheel, Size = new Vector2(148, 36),
            }.At(184, 45),
            scrollRect = new ScrollView
            {
                Size = new Vector2(274, 274), Content = artifactsRoot, Children = [new ScrollRail()],
            }.At(475, 170),
            shadow = new Pill(Theme.Outline.WithAlpha(0.2f)) { Size = new Vector2(274, 4) }.At(475, 305.5f),
            noArtifactsPlate = new Column
            {
                Spacing = Theme.Gap,
                Children = [missing, new TextLine(Theme.Heading, Texts.ArtifactsNone) { MaxWidth = 250 }],
            }.At(475, 176),
        ]);
        scrollRect.Changed += OnScroll;
    }

    public override ScreenType Type => ScreenType.Artifact;

    /// <summary>The cards of the chosen slot, from the top.</summary>
    public IReadOnlyList<ArtifactItemController> Items { get; private set; } = [];

    public override void Show()
    {
        // The tutorial offers its lesson only for a wearable helmet and then points at the first
        // card in Items, so the screen has to open on this slot.
        SelectSlot(ArtifactSlotType.Helmet);
        base.Show();
        commandant.Play("idle", loop: true);
    }

    public void SelectSlot(ArtifactSlotType slot)
    {
        currentSlot = slot;
        // Cleared before the list is rebuilt, because that ends in UpdateViews, where the slot's
        // badge reads this count.
        artifacts.GetSlotByType(slot).NewArtifactsCount = 0;
        UpdateArtifactsList();
    }

    /// <summary>Opens the wheel of fortune, where artifacts are won.</summary>
    public void ToStore()
    {
        // Hides first, so that the wheel opens as the current screen and isn't the one that gets
        // hidden.
        Hide();
        showWheel();
    }

    /// <summary>
    /// The last arm also catches any type not named above it, so a new slot type would get the
    /// boots icon until it has its own arm.
    /// </summary>
    private static SpriteId EmptyIcon(ArtifactSlotType slot) => slot switch
    {
        ArtifactSlotType.Helmet => Sprites.Icons.Helmet,
        ArtifactSlotType.Medallion => Sprites.Icons.Medallion,
        ArtifactSlotType.Body => Sprites.Icons.Armour,
        _ => Sprites.Icons.Boots,
    };

    private ArtifactSlotController Slot(ArtifactSlotType slot) => new(slot, EmptyIcon(slot), SelectSlot);

    private void UpdateArtifactsList()
    {
        artifactsRoot.DestroyChildren();
        // The collection expression runs the query at once and only once, so each artifact gets a
        // single card. Cards from the previous list are destroyed by now, so nobody should hold on
        // to old Items.
        Items = [.. artifacts.OwnedFor(currentSlot).Select(artifact =>
            artifactsRoot.Add(new ArtifactItemController(artifact, config, () => Wear(artifact), () => TakeOff(artifact))))];
        noArtifactsPlate.Active = Items.Count == 0;
        missing.Sprite = EmptyIcon(currentSlot);
        scrollRect.Stop();
        scrollRect.Offset = Vector2.Zero;
        shadow.Active = false;
        UpdateViews();
    }

    /// <summary>
    /// The shadow needs more than one unit of scroll: at 0.5 it stays hidden, at 2 it shows.
    /// </summary>
    private void OnScroll() => shadow.Active = scrollRect.Offset.Y > 1;

    private void Wear(ArtifactBase artifact)
    {
        artifacts.InstallArtifact(artifact);
        React("cheer", Sounds.Upgrade);
    }

    private void TakeOff(ArtifactBase artifact)
    {
        artifacts.RemoveArtifact(artifact);
        React("notice", Sounds.Drop);
    }

    /// <summary>
    /// Call it after the manager has changed. It refreshes the existing cards and doesn't rebuild
    /// them, so the list keeps its scroll position.
    /// </summary>
    private void React(string clip, SoundId sound)
    {
        artifacts.Save();
        UpdateViews();
        commandant.Play(clip, loop: false);
        commandant.Queue("idle", loop: true);
        Stage.Sound.Play(sound);
    }

    private void UpdateViews()
    {
        foreach (var slot in slots)
            slot.UpdateView(artifacts, slot.SlotType == currentSlot);
        // All cards are refreshed, not just the clicked one, as the artifact worn before must lose
        // its tick.
        foreach (var item in Items)
            item.UpdateViews(artifacts.WornIn(currentSlot));
    }
}
