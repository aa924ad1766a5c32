namespace Tarrowind.Clans.Screens.ClanForm;

/// <summary>Sets the score that players need to join a clan.</summary>
public sealed class ScoreRequirementEditController : Widget
{
    /// <param name="score">If out of range, the nearest limit is shown, but no event is raised until the first tap.</param>
    public ScoreRequirementEditController(ClansContext context, double score)
    {
        var configuration = context.Configuration;
        var a = (int)configuration.MinScoreInviteRequirement;
        var b = (int)configuration.MaxScoreInviteRequirement;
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
