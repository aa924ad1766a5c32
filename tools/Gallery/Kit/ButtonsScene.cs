/*
 * Shows the buttons row by row: plain, hovered, pressed, small, with prices, in special sizes, and
 * round. The constructor keeps the hovered and pressed rows and the two busy buttons in variables,
 * because the steps change their state after the layout is done. Pointers need that order, since
 * they aim at the middle of a widget on the screen.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>Buttons in their looks, sizes and states.</summary>
public sealed class ButtonsScene : KitScene
{
    public ButtonsScene()
    {
        // Each call of Looks makes new buttons, so hovering or pressing these leaves the plain row
        // as it is.
        var hovered = Looks();
        var pressed = Looks();
        // Both start out busy and stay so until a step ends it, one with success and one with
        // failure.
        Button good = new("GOOD") { IsBusy = true }, bad = new("BAD") { IsBusy = true };
        Show(new Column
        {
            Anchor = Anchor.Fill,
            Spacing = 8,
            Children =
            [
                new Row
                {
                    Spacing = 8,
                    Children = [.. Looks(), new Button("LOCKED") { Interactable = false }, good, bad],
                },
                new Row { Spacing = 8, Children = hovered },
                new Row { Spacing = 8, Children = pressed },
                new Row
                {
                    Spacing = 8,
                    Children = [.. Looks(Theme.SmallButton), new Button("NO") { Interactable = false, Height = 32 }],
                },
                new Row
                {
                    Spacing = 8,
                    Children =
                    [
                        new PriceButton(Sprites.Icons.Gold, ButtonLook.Go) { Price = "240", Steps = (6, 10) },
                        new PriceButton(Sprites.Icons.Crystal, ButtonLook.BuyWithCrystals) { Price = "15" },
                        new PriceButton(Sprites.Icons.Skill, ButtonLook.Go) { Price = "2" },
                        new PriceButton(Sprites.Icons.Gold, ButtonLook.Go) { Price = "1.2k", Steps = (3, 10), IsTooDear = true },
                    ],
                },
                new Row
                {
                    Spacing = 8,
                    Children =
                    [
                        new Button("CONTINUE") { Height = Theme.LargeButton, Width = 161 },
                        new Button("STORE") { Look = ButtonLook.Neutral, Height = Theme.SmallButton, Icon = Sprites.Icons.Cart },
                        new Button("LEAVE") { Look = ButtonLook.Danger, Height = 50, Icon = Sprites.Icons.Door },
                        new Button("A TEXT THAT IS FAR TOO LONG FOR ITS BUTTON") { Width = 140 },
                    ],
                },
                new Row
                {
                    Spacing = 8,
                    Children =
                    [
                        new RoundButton(Sprites.Icons.Back),
                        new RoundButton(Sprites.Icons.Close),
                        new RoundButton(Sprites.Icons.Pause) { Look = ButtonLook.RoundNeutral },
                        new RoundButton(Sprites.Icons.Play) { Look = ButtonLook.RoundGo },
                        new RoundButton(Sprites.Icons.Gear) { Interactable = false },
                        new RoundButton(Sprites.Icons.Minus) { Look = ButtonLook.SmallRoundWood },
                        new RoundButton(Sprites.Icons.Refresh) { Look = ButtonLook.SmallRoundNeutral },
                        new RoundButton(Sprites.Icons.Plus) { Look = ButtonLook.SmallRoundGo },
                    ],
                },
            ],
        });

        Step("the mouse rests on some, fingers hold others", () =>
        {
            // Each call takes the next finger number: 1 to 4 rest on this row, and 5 to 8 press
            // the one below. None is let go, so the looks last. Click uses pointer 0 and doesn't
            // disturb them.
            Array.ForEach(hovered, Hover);
            Array.ForEach(pressed, Hold);
        });
        Step("the answers are there", () =>
        {
            good.EndBusy(succeeded: true);
            bad.EndBusy(succeeded: false);
        });
        // Does nothing but pass time: the test run waits half a second after each step that acts,
        // but not after a check. With the wait of the step before, the buttons have one second to
        // leave their busy state.
        Step("the words are back", static () => { });
        Check("they can be used again", () => !good.IsBusy && !bad.IsBusy);
    }

    /// <summary>
    /// One button in each of four looks, the first in the default one. The height is a parameter so
    /// that the same set can also fill the row of small buttons.
    /// </summary>
    private static Button[] Looks(float height = Theme.Button) =>
    [
        new("GO") { Height = height },
        new("BUY") { Height = height, Look = ButtonLook.BuyWithCrystals },
        new("DANGER") { Height = height, Look = ButtonLook.Danger },
        new("NEUTRAL") { Height = height, Look = ButtonLook.Neutral },
    ];
}
