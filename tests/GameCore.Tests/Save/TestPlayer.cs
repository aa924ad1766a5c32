using SaveDocument = Tarrowind.GameCore.Features.Save.Save;

namespace Tarrowind.GameCore.Tests.Save;

/// <summary>Gives the answers that a test wants, and records the questions.</summary>
internal sealed class TestPlayer : ISaveQuestions
{
    public List<string> Asked { get; } = [];

    public SaveSelectionType Choice { get; set; } = SaveSelectionType.UserSelectedLocal;

    /// <summary>If set, used instead of <see cref="Choice"/>, for a player who takes time to decide.</summary>
    public Task<SaveSelectionType>? Hesitation { get; set; }

    /// <summary>The cloud's save that the last question offered.</summary>
    public SaveDocument? Seen { get; private set; }

    public bool SaysYes { get; set; }

    public Task<SaveSelectionType> ChooseSave(SaveDocument local, SaveDocument? copy, long copyTime)
    {
        Seen = copy;
        return Hesitation ?? Answer("which save", Choice);
    }

    public Task<bool> WantsToRestore() => Answer("restore", SaysYes);

    public Task<bool> WantsToTryAgain() => Answer("try again", SaysYes);

    public Task AgreesToLoseOtherAccount() => Answer("lose other account", true);

    public void TellOfDamage(bool hasOlderSave) => Asked.Add(hasOlderSave ? "damaged, older" : "damaged, none");

    public void TellThatSavingFails() => Asked.Add("saving fails");

    private Task<T> Answer<T>(string question, T answer)
    {
        Asked.Add(question);
        return Task.FromResult(answer);
    }
}
