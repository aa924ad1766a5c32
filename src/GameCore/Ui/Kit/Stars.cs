namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A rating as a row of stars. With a handler, the player can set it with a tap.</summary>
public sealed class Stars : Row
{
    private readonly Picture[] stars;

    public Stars(int count)
    {
        stars = new Picture[count];
        for (var i = 0; i < count; i++)
        {
            var number = i + 1;
            stars[i] = new Picture(Sprites.Kit.StarOff) { Width = 28 };
            Add(new Clickable(() => Choose(number)) { Sound = Sounds.Tap, Children = [stars[i]] });
        }

        Interactable = false;
    }

    /// <summary>Called with the number of the star that the player has tapped, counted from 1.</summary>
    public Action<int>? Chosen
    {
        get;
        init
        {
            field = value;
            Interactable = value != null;
        }
    }

    public int Lit
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < stars.Length; i++)
                stars[i].Sprite = i < value ? Sprites.Icons.Star : Sprites.Kit.StarOff;
        }
    }

    private void Choose(int number)
    {
        Lit = number;
        Chosen?.Invoke(number);
    }
}
