/*
 * Brings the saved position in line with the configuration at start and after a local data update.
 * A player without a first claim gets a position worked out from the levels already won. For
 * others, a changed hash rebuilds it from the number of completed steps, and an equal hash leaves
 * it alone.
 */
using Data.DataBaseNS;
using Nelvora.Core.Contracts;

namespace Nelvora.Game.Rewards.ContentChests;

/// <summary>Finds the player's place in the collections.</summary>
public sealed class ContentChestManager : ILocalDataUpdate
{
    public static ContentChestDataModel ContentChestDataModel => ContentChestData.Instance.model;

    public LocalDataPlace Place => LocalDataPlace.ContentChests;

    public void UpdateLocalData() => Initialize();

    public static void Initialize() => BaseData.SaveTogether(static () =>
    {
        var hash = ContentChestConfigData.GetConfigHash();
        if (!ContentChestDataModel.isContentClaimedForFirstTime)
            ClaimContentForFirstTime();
        else if (ContentChestDataModel.chestConfigHash != hash)
            ReclaimContentChestData();
        // Stored after both branches, so the same configuration doesn't trigger another rebuild
        // next time.
        ContentChestDataModel.chestConfigHash = hash;
        ContentChestData.SaveData();
    });

    /// <summary>Levels that were won before count, but not for the last block.</summary>
    public static void ClaimContentForFirstTime()
    {
        ContentChestData.ResetData();
        // The first step is given without wins, so there is a claimed theme to activate below.
        ContentChestData.IncreaseOneStep();
        for (var left = Math.Min(PlayerData.Progress, ContentChestConfigData.GetMaximumClaimableProgress()); left > 0; left--)
            ContentChestData.IncreaseOneLevelCount();
        ContentChestData.ActivateLastClaimedTheme();
        ContentChestData.ContentClaimedForFirstTime();
    }

    /// <summary>After a change of the configuration, the player keeps the number of completed steps.</summary>
    public static void ReclaimContentChestData()
    {
        // Both must be read before ResetData sets them to 0.
        var (steps, levels) = (ContentChestDataModel.totalClaimedContentBlockStep, ContentChestDataModel.contentBlockStepLevelCount);
        ContentChestData.ResetData();
        // At least one step, again for the theme. If the configuration now has fewer steps, the
        // surplus calls change nothing.
        for (var left = Math.Max(1, steps); left > 0; left--)
            ContentChestData.IncreaseOneStep();
        // Keeps the step unfinished: with 7 saved wins and a step that now needs 5, the count
        // becomes 4 and one more win completes it.
        if (ContentChestData.GetCurrentThemeBlockStepIfItIsNotCompleted() is { } step)
            ContentChestDataModel.contentBlockStepLevelCount = Math.Min(levels, step.levelCount - 1);
        ContentChestData.ActivateLastClaimedTheme();
    }
}
