namespace Tarrowind.Clans.Screens.ClanForm;

/// <summary>Sets the score that a clan asks of those who join.</summary>
public sealed class ScoreRequirementEditController : Widget
{
    /// <param name="score">Outside the range it is shown as the nearest end, but nothing is told before the first tap.</param>
    public ScoreRequirementEditController(ClansContext context, double score)
    {
        var configuration = context.Configuration;
        var (a, b) = ((int)configuration.MinScoreInviteRequirement, (int)configuration.MaxScoreInviteRequirement);
        var stepper = Add(new Stepper(Math.Min(a, b), Math.Max(a, b), (int)configuration.StepScoreInviteRequirement)
        {
            Icon = context.Settings.scoreIconPack.SmallIcon, Value = (int)score,
        });
        Score = stepper.Value;
        stepper.Changed += value => OnScoreChanged?.Invoke(Score = value);
    }

    public event Action<double>? OnScoreChanged;

    public double Score { get; private set; }
}
