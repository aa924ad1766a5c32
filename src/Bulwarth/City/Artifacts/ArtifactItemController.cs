/*
 * Builds one card with both buttons in the same bottom right corner, and lets UpdateViews choose
 * which of them is active. A click only runs the action passed in; the card itself doesn't change
 * what is worn. The owner has to call UpdateViews after creating the card and again after each
 * change, since background, tick and buttons follow the worn artifact only there.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The card of an artifact that the player owns: what it does, and a button to wear it or take it off.</summary>
public sealed class ArtifactItemController : Row
{
    private static readonly TextStyle effects = new(10, Weight.Black) { Color = Theme.Gain };

    private readonly Picture tick = new(Sprites.Icons.Tick)
    {
        Floating = true, Anchor = Anchor.TopRight, Width = 21, Position = new Vector2(-7, -6),
    };

    public ArtifactItemController(ArtifactBase artifact, GameConfiguration config, Action activate, Action deactivate)
    {
        Artifact = artifact;
        Height = 76;
        Spacing = 8;
        Padding = new Insets(8, 8, 8, 10);
        Children =
        [
            new ArtifactTile(artifact),
            new Column
            {
                FlexibleWidth = 1, FlexibleHeight = 1, Align = Align.TopLeft, Spacing = 2,
                Children =
                [
                    new TextLine(Theme.Name, ArtifactViewConfig.Name(artifact)) { MaxWidth = 156 },
                    new Label(ArtifactViewConfig.Effects(artifact, config)) { Style = effects, MaxWidth = 114 },
                ],
            },
            ActivateButton = InTheCorner(Texts.ArtifactWear, ButtonLook.Go, activate),
            DeactivateButton = InTheCorner(Texts.ArtifactTakeOff, ButtonLook.Wood, deactivate),
            tick,
        ];
    }

    public ArtifactBase Artifact { get; }

    public Button ActivateButton { get; }

    public Button DeactivateButton { get; }

    /// <param name="worn">The artifact that is now worn in its slot.</param>
    public void UpdateViews(ArtifactBase? worn)
    {
        // For an empty slot worn is null, so the card counts as not worn and offers to be put on.
        var isWorn = Artifact == worn;
        Background = isWorn ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
        ActivateButton.Active = !isWorn;
        // Only an empty slot or a strictly higher rarity gives the Go look; a card just as rare as
        // the worn one gets Neutral. The null test has to stay first, as worn.rarity is read after
        // it.
        ActivateButton.Look = worn == null || Artifact.rarity > worn.rarity ? ButtonLook.Go : ButtonLook.Neutral;
        DeactivateButton.Active = isWorn;
        tick.Active = isWorn;
    }

    private static Button InTheCorner(Phrase words, ButtonLook look, Action clicked) => new(words, clicked)
    {
        Look = look, Floating = true, Anchor = Anchor.BottomRight, Position = new Vector2(-5, 9),
        Size = new Vector2(66, Theme.SmallButton),
    };
}
