namespace Tarrowind.GameCore.Features.Save;

/// <summary>What only the player can decide about saves, and what has to be told.</summary>
public interface ISaveQuestions
{
    /// <summary>Which of two games goes on: both times are seconds lived in it.</summary>
    Task<SaveSelectionType> ChooseSave(long localTime, long cloudTime);

    /// <summary>This machine has no save, but there is a copy elsewhere. Without it the game starts over.</summary>
    Task<bool> WantsToRestore();

    /// <summary>The chosen copy cannot be read now. The other way on is the save of this machine.</summary>
    Task<bool> WantsToTryAgain();

    /// <summary>The save of this machine belongs to another account. Who wants to keep it quits here.</summary>
    Task AgreesToLoseOtherAccount();

    /// <summary>The latest save is damaged: the game goes on with an older one, or starts over.</summary>
    void TellOfDamage(bool hasOlderSave);

    /// <summary>Progress is not being saved.</summary>
    void TellThatSavingFails();
}
