namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Calls the commandant back to the yard. No lesson explains the button, so it has a label.</summary>
public sealed class GoHomeButtonView : ButtonView
{
    public GoHomeButtonView(BattleWorld world, Entity entity) : base(Sprites.Battle.Hud.Recall, world, entity) =>
        Face.Add(new TextLine(Theme.Bright(9) with { Drop = 0, Case = LetterCase.Capitals }, Texts.BattleRecall) { MaxWidth = 38 }
            .At(22, 6));
}
