namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Shows the time left: a full bar in green, then one in yellow and one in red.</summary>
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
