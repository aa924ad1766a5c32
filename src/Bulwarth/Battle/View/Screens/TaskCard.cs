/*
 * Lays out one task in a row, with a picture chosen by its type and a description that also takes
 * in the amount.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>One task of the wave, described in full.</summary>
public sealed class TaskCard : Row
{
    /// <summary>
    /// Shared by the cards; the copy leaves Theme.Name itself unchanged.
    /// </summary>
    private static readonly TextStyle words = Theme.Name with { Case = LetterCase.Capitals };

    public TaskCard(WaveTask task)
    {
        Background = Sprites.Kit.Card;
        MinHeight = 42;
        Spacing = 10;
        Padding = new Insets(10, 4, 12, 7);
        Add(new Picture(TaskViewConfig.Sprite(task.Type)) { Width = 32 });
        Add(new Label(TaskViewConfig.Description(task.Type, task.Amount)) { Style = words, FlexibleWidth = 1 });
    }
}
