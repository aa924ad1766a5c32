namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>A finger shows where to tap, or several fingers offer a choice. Only a tap on a target continues.</summary>
public sealed class ScreenPointerTutorialPanel : TutorialPanel
{
    private readonly Clickable[] tapElements;
    private readonly Finger[] fingers;
    private readonly SpeechPlate plate;

    /// <param name="focus">What the text is about. It is lit too, but takes no tap unless it is a target.</param>
    /// <param name="completed">Called with the index of the target that the player has tapped.</param>
    public ScreenPointerTutorialPanel(
        TutorialStep step, TargetFingerPointTutorial[] targets, TargetFingerPointTutorial? focus, Action<int> completed)
        : base(step, focus is { } subject && !targets.Contains(subject) ? [.. targets, subject] : targets, darkness: 0.62f)
    {
        tapElements = [.. targets.Select((_, target) => new Clickable(() => Choose(target)) { Anchor = Anchor.BottomLeft })];
        fingers = [.. targets.Select(static (_, target) => new Finger { ComesFromTheRight = target > 0 })];
        Children = [.. tapElements, plate = new SpeechPlate(Phrase.Of(step.LocalizationKey)), .. fingers];

        void Choose(int target)
        {
            if (IsReady)
                completed(target);
        }
    }

    protected override void Arrange()
    {
        // All from the same side: two hands between two towers would cross.
        var fromAbove = false;
        for (var i = 0; i < fingers.Length; i++)
            fromAbove |= fingers[i].HasNoRoomBelow(Holes[i]);
        for (var i = 0; i < fingers.Length; i++)
        {
            var hole = Holes[i];
            tapElements[i].Position = new Vector2(hole.X, hole.Y);
            tapElements[i].Size = hole.Size;
            fingers[i].PointAt(hole, fromAbove);
        }

        Place(plate);
    }

    /// <summary>Called on taps that miss the targets.</summary>
    protected override void OnClicked()
    {
        if (!IsReady)
            return;

        Stage.Sound.Play(Sounds.Denied);
        foreach (var finger in fingers)
            finger.Insist();
    }
}
