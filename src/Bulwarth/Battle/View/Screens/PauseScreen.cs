/*
 * Builds the pause menu once, in the constructor, out of the battle's wave number and tasks, two
 * sound settings and two buttons. Resuming just hides the menu, while leaving first runs the
 * callback it was given. The menu itself neither ends the battle nor sets its paused flag.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>The pause menu: the wave's tasks, music and sound, and the way out of the battle.</summary>
public sealed class PauseScreen : Screen
{
    /// <param name="askToLeave">Opens the screen that asks whether to give up.</param>
    public PauseScreen(BattleSession battle, Action askToLeave)
    {
        // Read once: a menu that stays in use after the wave changes keeps the old number.
        var wave = Phrase.Words("{0} {1}", Texts.BattlePauseWave, battle.WaveInCastle);
        Content = new Panel(Texts.BattlePauseTitle)
        {
            Width = 380, Spacing = 4, ExpandWidth = true,
            Children =
            [
                new Row
                {
                    Padding = new Insets(0, 0, 0, 4),
                    Children =
                    [
                        new Pill(Theme.Sand)
                        {
                            Height = 24, Padding = new Insets(8, 0, 14, 0), Spacing = 4,
                            Children =
                            [
                                new Picture(Sprites.Icons.Flag) { Width = 24 },
                                new Label(wave) { Style = Theme.Name },
                            ],
                        },
                    ],
                },
                .. battle.Tasks.Select(static task => new TaskCard(task)),
                new SettingSwitch(Sprites.Icons.Music, Texts.BattlePauseMusic, UserSettingType.Music),
                new SettingSwitch(Sprites.Icons.Sound, Texts.BattlePauseSound, UserSettingType.Sfx),
                new Row
                {
                    Spacing = Theme.WideGap, Padding = new Insets(0, 8, 0, 0),
                    Children =
                    [
                        new Button(Texts.BattlePauseLeave, StopGame)
                        {
                            Look = ButtonLook.Danger, Icon = Sprites.Icons.Door, FlexibleWidth = 1,
                        },
                        new Button(Texts.BattlePauseResume, Hide) { Icon = Sprites.Icons.Play, FlexibleWidth = 1 },
                    ],
                },
            ],
        };

        // A local function, since askToLeave is a constructor parameter and isn't kept in a field.
        void StopGame()
        {
            // The question is asked for while the menu is still open; if the callback throws, the
            // menu stays.
            askToLeave();
            Hide();
        }
    }

    public override ScreenType Type => ScreenType.Pause;
}
