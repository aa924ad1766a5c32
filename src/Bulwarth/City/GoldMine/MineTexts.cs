namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>A mine's gold as text, the same in the town, in the mine and on the map.</summary>
internal static class MineTexts
{
    extension(MineFill fill)
    {
        public string MinedText => AmountUtils.ToPrettyString(Math.Floor(fill.Mined));

        public string CapacityText => AmountUtils.ToPrettyString(fill.Capacity);

        public string Text => $"{fill.MinedText}/{fill.CapacityText}";
    }
}
