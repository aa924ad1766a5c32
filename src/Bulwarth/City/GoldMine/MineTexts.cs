namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>A mine's gold as the town, the mine and the map write it.</summary>
internal static class MineTexts
{
    extension(MineFill fill)
    {
        public string MinedText => AmountUtils.ToPrettyString(Math.Floor(fill.Mined));

        public string CapacityText => AmountUtils.ToPrettyString(fill.Capacity);

        public string Text => $"{fill.MinedText}/{fill.CapacityText}";
    }
}
