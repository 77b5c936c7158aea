/*
 * Applies balancing to the level about to start and tells analytics which level and attempt it was
 * for. The commands take the progress, the attempt number and the balancing data from a
 * DlbContext. ApplyDlbTreatmentCommand changes XP, batteries and bombs, AdjustLevelCommand changes
 * seeds and tile counts, and UpdateDlbAnalyticsDataCommand renews only the analytics. Progress and
 * attempt number are fixed when the context is created, so a later change to either shows only in
 * a new context.
 */
using Data.DataBaseNS;
using Modules.Level.Scripts.Service;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.Levels;

namespace Levels;

/// <summary>The input for balancing: the level that the player is about to start, and the number of the attempt.</summary>
public sealed class DlbContext(
    ILevelStateService levelStateService, ILevelAttemptNumberService levelAttemptNumberService, ILevelRecoveryModeStateProvider levelRecovery)
{
    public ILevelStateService LevelStateService => levelStateService;
    public ILevelRecoveryModeStateProvider LevelRecovery => levelRecovery;
    public DynamicLevelBalancingData? Balancing => levelStateService.GetDlbData();
    /// <summary>
    /// Read once, at construction, like NextAttempt, while Balancing asks the service at each
    /// access. With 3 stored attempts NextAttempt is 4, or 3 when a snapshot is loaded.
    /// </summary>
    public int Progress { get; } = PlayerData.CurrentProgress;

    /// <summary>An interrupted level was already counted.</summary>
    public int NextAttempt { get; } = levelAttemptNumberService.GetLevelAttemptNumber() + (levelRecovery.IsSnapshotLoaded ? 0 : 1);
}

/// <summary>Eases the hole game for this attempt, or takes it back.</summary>
public sealed class ApplyDlbTreatmentCommand(
    DlbContext context, IDlbXpTreatmentProvider xp, IDlbBombTreatmentProvider bombs, IDlbTreatmentProvider[] treatments,
    IDlbAnalyticsProvider analytics, IDlbBatteriesTreatmentProvider batteries)
{
    public void Execute()
    {
        // A resumed level gets the XP values of its snapshot back instead of having them computed
        // again.
        if (context.LevelStateService.DlbEnable && context.LevelRecovery.LoadedSnapshot?.TreatedXpValues is { } kept)
            HoleGameXpUtility.SetTreatedXpValues([.. kept]);
        else if (context.LevelStateService.DlbEnable && context.Balancing is { } balancing)
            Apply(balancing);
        else
            Clear();
    }

    private void Apply(DynamicLevelBalancingData balancing)
    {
        var (level, attempt) = (context.Progress, context.NextAttempt);
        TreatXp(balancing.GetXpTreatment(level, attempt));
        batteries.SetAdditionalAmount(balancing.GetExtraBatteriesTreatment(level, attempt));
        bombs.SetReduceAmount(balancing.GetBombReduceTreatment(level, attempt));
        analytics.SetDlbAnalytics(balancing, level, attempt);
    }

    private void TreatXp(int? percent)
    {
        // Cleared first, so that a null percent leaves no XP treatment of an earlier attempt
        // behind.
        HoleGameXpUtility.ClearTreatedXpValues();
        xp.Clear();
        if (percent is not { } treatment)
            return;
        // Without a setting the treatment applies from hole size 0.
        var from = context.LevelStateService.LevelStateData?.DynamicLevelBalancingSettings?.ApplyFromHoleSize ?? 0;
        HoleGameXpUtility.SetTreatedXpValues(xp.GetTreatedXpValues(HoleGameXpUtility.SizeXp, from, treatment));
        xp.SetXpTreatment(treatment, from);
    }

    private void Clear()
    {
        HoleGameXpUtility.ClearTreatedXpValues();
        xp.Clear();
        foreach (var treatment in treatments)
            treatment.Clear();
        analytics.Clear();
    }
}

/// <summary>Gives the level's boards the seeds and the numbers of kinds that were chosen for this attempt.</summary>
public sealed class AdjustLevelCommand(DlbContext context, IDlbAnalyticsProvider analytics, LevelProperty levelProperty)
{
    public void Execute()
    {
        var (level, attempt) = (context.Progress, context.NextAttempt);
        // With both switches off the level stays as it is and earlier analytics are removed.
        if (!context.LevelStateService.SeedSelectionEnabled && !context.LevelStateService.DlbEnable)
        {
            analytics.Clear();
            return;
        }
        if (context.LevelStateService.SeedSelectionEnabled)
            levelProperty.AdjustSeeds(context.Balancing?.GetSeeds(level, attempt));
        // Reached with either switch on, whereas the seeds need SeedSelectionEnabled. Without
        // balancing data null is passed on.
        levelProperty.AdjustUniqTileCounts(context.Balancing?.GetUniqTileCounts(level, attempt));
        analytics.SetDlbAnalytics(context.Balancing, level, attempt);
    }
}

/// <summary>From now on reports describe the next attempt.</summary>
public sealed class UpdateDlbAnalyticsDataCommand(DlbContext context, IDlbAnalyticsProvider analytics)
{
    public void Execute()
    {
        // Seed selection alone isn't enough here, unlike in AdjustLevelCommand.
        if (context.LevelStateService.DlbEnable)
            analytics.SetDlbAnalytics(context.Balancing, context.Progress, context.NextAttempt);
    }
}
