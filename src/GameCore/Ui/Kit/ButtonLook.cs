namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A button's picture in each state. Colours have meanings: choose the one for what the button does.</summary>
public sealed record ButtonLook(SpriteId Normal, SpriteId Hovered, SpriteId Pressed, SpriteId Disabled)
{
    /// <summary>For the one thing to do next, and for buying with gold.</summary>
    public static readonly ButtonLook Go = new(
        Sprites.Kit.ButtonGreen, Sprites.Kit.ButtonGreenHover, Sprites.Kit.ButtonGreenPressed, Sprites.Kit.ButtonDisabled);

    public static readonly ButtonLook BuyWithCrystals = new(
        Sprites.Kit.ButtonPurple, Sprites.Kit.ButtonPurpleHover, Sprites.Kit.ButtonPurplePressed, Sprites.Kit.ButtonDisabled);

    /// <summary>For a price that is too high.</summary>
    public static readonly ButtonLook TooDear = new(
        Sprites.Kit.ButtonPale, Sprites.Kit.ButtonPaleHover, Sprites.Kit.ButtonPalePressed, Sprites.Kit.ButtonDisabled);

    /// <summary>For actions that lose or delete something.</summary>
    public static readonly ButtonLook Danger = new(
        Sprites.Kit.ButtonRed, Sprites.Kit.ButtonRedHover, Sprites.Kit.ButtonRedPressed, Sprites.Kit.ButtonDisabled);

    /// <summary>For everything else, such as "no", "later" or "to the store".</summary>
    public static readonly ButtonLook Neutral = new(
        Sprites.Kit.ButtonAmber, Sprites.Kit.ButtonAmberHover, Sprites.Kit.ButtonAmberPressed, Sprites.Kit.ButtonDisabled);

    /// <summary>For what is rarely needed and should not attract attention.</summary>
    public static readonly ButtonLook Wood = new(
        Sprites.Kit.ButtonWood, Sprites.Kit.ButtonWoodHover, Sprites.Kit.ButtonWoodPressed, Sprites.Kit.ButtonDisabled);

    /// <summary>For close, back and settings.</summary>
    public static readonly ButtonLook RoundWood = new(
        Sprites.Kit.RoundWood, Sprites.Kit.RoundWoodHover, Sprites.Kit.RoundWoodPressed, Sprites.Kit.RoundDisabled);

    public static readonly ButtonLook RoundNeutral = new(
        Sprites.Kit.RoundAmber, Sprites.Kit.RoundAmberHover, Sprites.Kit.RoundAmberPressed, Sprites.Kit.RoundDisabled);

    public static readonly ButtonLook RoundGo = new(
        Sprites.Kit.RoundGreen, Sprites.Kit.RoundGreenHover, Sprites.Kit.RoundGreenPressed, Sprites.Kit.RoundDisabled);

    public static readonly ButtonLook RoundDanger = new(
        Sprites.Kit.RoundRed, Sprites.Kit.RoundRedHover, Sprites.Kit.RoundRedPressed, Sprites.Kit.RoundDisabled);

    /// <summary>For rows, and beside values.</summary>
    public static readonly ButtonLook SmallRoundWood = new(
        Sprites.Kit.RoundWoodSmall, Sprites.Kit.RoundWoodSmallHover,
        Sprites.Kit.RoundWoodSmallPressed, Sprites.Kit.RoundDisabledSmall);

    public static readonly ButtonLook SmallRoundNeutral = new(
        Sprites.Kit.RoundAmberSmall, Sprites.Kit.RoundAmberSmallHover,
        Sprites.Kit.RoundAmberSmallPressed, Sprites.Kit.RoundDisabledSmall);

    public static readonly ButtonLook SmallRoundGo = new(
        Sprites.Kit.RoundGreenSmall, Sprites.Kit.RoundGreenSmallHover,
        Sprites.Kit.RoundGreenSmallPressed, Sprites.Kit.RoundDisabledSmall);

    /// <summary>For the framed pictures at the edges of the city.</summary>
    public static readonly ButtonLook Side = new(
        Sprites.Kit.Side, Sprites.Kit.SideHover, Sprites.Kit.SidePressed, Sprites.Kit.Side);

    /// <summary>For a paper card that opens something.</summary>
    public static readonly ButtonLook Card = new(
        Sprites.Kit.Card, Sprites.Kit.CardSelected, Sprites.Kit.CardSelected, Sprites.Kit.CardDisabled);

    public SpriteId In(ControlState state) => state switch
    {
        ControlState.Hovered or ControlState.Selected => Hovered,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
