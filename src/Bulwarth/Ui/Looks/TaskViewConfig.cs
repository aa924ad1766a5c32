/*
 * Gives a battle task its picture and its wording through two parallel switches over the task
 * type. The last arm of both stands for the task of the red maximum, so a type without an arm of
 * its own is presented as that one. The amount goes only into the wordings that take a number.
 */
namespace Tarrowind.Bulwarth.Configuration.View;

public static class TaskViewConfig
{
    /// <summary>
    /// A new type needs an arm here and in Description, or its picture and words would disagree.
    /// </summary>
    public static SpriteId Sprite(TaskType task) => task switch
    {
        TaskType.TakeCoins => Sprites.Battle.Tasks.Coins,
        TaskType.TakeTrophy => Sprites.Battle.Tasks.Trophies,
        TaskType.OneHand => Sprites.Battle.Tasks.OneHand,
        TaskType.DontThrow => Sprites.Battle.Tasks.NoDrops,
        TaskType.NoDelay => Sprites.Battle.Tasks.NoDelays,
        TaskType.Tower => Sprites.Battle.Tasks.TowerTime,
        TaskType.AvoidYellow => Sprites.Battle.Tasks.AvoidYellow,
        TaskType.AvoidRed => Sprites.Battle.Tasks.AvoidRed,
        TaskType.MaxYellow => Sprites.Battle.Tasks.MaxYellow,
        _ => Sprites.Battle.Tasks.MaxRed,
    };

    /// <summary>What the player is asked to do.</summary>
    public static Phrase Description(TaskType task, long amount) => task switch
    {
        TaskType.TakeCoins => Texts.TaskTakeCoins(amount),
        TaskType.TakeTrophy => Texts.TaskTakeTrophies(amount),
        TaskType.OneHand => Texts.TaskOneHand,
        TaskType.DontThrow => Texts.TaskNoDrops,
        TaskType.NoDelay => Texts.TaskNoDelays(amount),
        TaskType.Tower => Texts.TaskTower(amount),
        TaskType.AvoidYellow => Texts.TaskAvoidYellow,
        TaskType.AvoidRed => Texts.TaskAvoidRed,
        TaskType.MaxYellow => Texts.TaskMaxYellow(amount),
        _ => Texts.TaskMaxRed(amount),
    };
}
