/*
 * Starts with three empty buttons, so the row has its size while the list of games loads. Fill
 * then adds buttons if there are more games, and gives each button either a game or the
 * placeholder.
 */
namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>A row of at least three buttons for other games. It scrolls sideways if there are more.</summary>
public sealed class GameButtonSpawnController : ScrollView
{
    private const int PlaceholdersCount = 3;

    private readonly IOtherGames games;
    private readonly Row buttons = new() { Spacing = Theme.Gap };

    public GameButtonSpawnController(IOtherGames games)
    {
        this.games = games;
        Horizontal = true;
        Vertical = false;
        Content = buttons;
        for (var i = 0; i < PlaceholdersCount; i++)
            buttons.Add(new GameButton());
    }

    protected override void OnCreated() => Fill().Forget();

    private async Task Fill()
    {
        // A reply without a value counts as an empty list, which turns all three buttons into
        // placeholders.
        var loaded = (await games.Load()).Value ?? [];
        if (IsGone)
            return;
        // With five games, two buttons are added to the three. With one game none is added, and
        // the second and third become placeholders.
        while (buttons.Children.Count < loaded.Count)
            buttons.Add(new GameButton());
        for (var i = 0; i < buttons.Children.Count; i++)
        {
            var button = (GameButton)buttons.Children[i];
            if (i < loaded.Count)
                button.SetData(loaded[i], games);
            else
                button.SetAsPlaceholder();
        }
    }
}
