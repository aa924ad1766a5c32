namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Shows the time left as a green, a yellow and a red bar, one after another. Each starts full.</summary>
public sealed class LightIndicatorController : WorkBar
{
    public Patience Patience
    {
        get;
        set
        {
            field = value;
            Part = value.Part;
            Filling = value.Color switch
            {
                PatienceColor.Green => Sprites.Battle.Bars.SmallGreen,
                PatienceColor.Yellow => Sprites.Battle.Bars.SmallYellow,
                _ => Sprites.Battle.Bars.SmallRed,
            };
        }
    }
}
