/*
 * Copies a received LevelStateData into the data models that the provider hands out. Deserialize
 * writes the single values itself and passes each nested record to the Read overload for its type.
 * It is the reverse of SerializeInternal in the other half of the class, so a field added on one
 * side needs its counterpart on the other, with the same unit and the same key. The models are
 * changed in place, and nothing here saves them.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Balance;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Nelvora.Game.Ads;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;

namespace Quillfen.Nelvora.States;

/// <summary>The way back.</summary>
public sealed partial class UserLevelState
{
    /// <summary>
    /// Boosters, PreBoosters and Life must be present. LevelWinStreakData, RewardedAds,
    /// RewardedAdsV2 and RewardMultiplier may be null.
    /// </summary>
    protected override void Deserialize(LevelStateData data, IDataModelProvider provider)
    {
        Read(data.LevelWinStreakData, provider.Get<LevelWinStreakDataModel>()!);
        var player = provider.Get<PlayerModel>()!;
        // The names differ on the two sides: Progress travels as Level, Round as egtLevel and,
        // further down, TotalStarsAmount as TotalScore.
        player.Progress = data.Level;
        player.Round = data.egtLevel;
        provider.Get<GeneralLevelWinStreakDataModel>()!.GeneralLevelWinStreak = data.GeneralLevelWinStreak;
        Read(data.Boosters!, provider.Get<BoosterModel>()!);
        Read(data.PreBoosters!, provider.Get<PreboosterModel>()!);
        Read(data.Life!, provider.Get<LifeSystemModel>()!);
        Read(data.RewardedAds, provider.Get<TimedRewardedButtonsDataModel>()!.days);
        var advertisements = provider.Get<RewardedAdsStateDataModel>()!;
        // A missing RewardedAdsV2 doesn't keep the old values as a missing RewardedAds does: it
        // empties the placements and sets LastAdView to 0. If only PlacementsData is null,
        // LastAdView is still taken over.
        advertisements.PlacementsStateData = data.RewardedAdsV2?.PlacementsData ?? [];
        advertisements.LastAdView = data.RewardedAdsV2?.LastAdView ?? 0;
        Read(data.RewardMultiplier, provider.Get<RewardMultiplierDataModel>()!);
        var hole = provider.Get<HoleGameData>()!;
        hole.FreeBombUsage = data.FreeBombUsage;
        hole.TotalStarsAmount = data.TotalScore;
    }

    private static void Read(LevelWinStreakStateData? state, LevelWinStreakDataModel streak)
    {
        if (state != null)
        {
            streak.CurrentStep = state.LevelWinStreak;
            streak.HasTutorialBeenShown = state.LevelWinStreakTutorialShown;
        }
    }

    private static void Read(Dictionary<string, BoosterStateData> states, BoosterModel model)
    {
        // The enum drives the loop, not the received dictionary. So each BoosterType needs an
        // entry in both dictionaries, or the indexer throws, and received keys that match no type
        // are ignored.
        foreach (var type in Enum.GetValues<BoosterType>())
        {
            var (state, booster) = (states[BoosterToStringMapper.AsString(type)], model.InventoryData[type]);
            booster.Set(state.Amount);
            booster.TimeLimitedActivationDateMs = state.TimeLimitedActivationTime;
            // Durations travel as whole milliseconds, so 90000 becomes a minute and a half. The
            // activation date is a plain number on both sides and is copied as it is.
            booster.TimeLimitedDuration = TimeSpan.FromMilliseconds(state.TimeLimitedDuration);
            booster.TimeLimitedInventory = TimeSpan.FromMilliseconds(state.TimeLimitedInventory);
            booster.TutorialShowKind = state.LimitedTimeTutorialState;
            booster.HasPlayerClaimInitialInventory = state.ClaimedInitialInventory;
        }
    }

    private static void Read(Dictionary<string, PreboosterStateData?> states, PreboosterModel model)
    {
        foreach (var kind in PreBoosterKinds)
        {
            // A null value under the key leaves this kind as it is in the model. The key itself
            // has to exist, since the indexer throws without it.
            if (states[PreBoosterMapper.ToStateName(kind)] is not { } state)
                continue;
            var preBooster = model.InventoryData[kind];
            preBooster.Set(state.Amount);
            preBooster.TimeLimitedActivationDateMs = state.TimeLimitedActivationTime;
            preBooster.TimeLimitedDuration = TimeSpan.FromMilliseconds(state.TimeLimitedDuration);
            preBooster.IsInitialInventoryClaimed = state.ClaimedInitialInventory;
        }
    }

    private static void Read(LifeStateData state, LifeSystemModel lives)
    {
        lives.CurrentLifeCount = state.LifeCount;
        // These two times are converted to local time, as Convert expects them when it writes
        // them. The UTC start time below is copied without conversion.
        lives.RefillStartTime = StateTimeUtility.ToLocal(state.RefillStartTime);
        lives.limitlessLifeStartTime = StateTimeUtility.ToLocal(state.LimitlessLifeStartTime);
        lives.limitlessLifeStartTimeUTC = state.LimitlessLifeStartTimeUTC;
        lives.limitlessLifeDuration = state.LimitlessLifeDuration;
        lives.lifeQueue = state.LifeQueue;
    }

    /// <summary>Players whose last game didn't send it keep what they have; so it is with the multiplier.</summary>
    private static void Read(RewardedAdsStateData? state, TimedRewardedButtonsDays days)
    {
        if (state != null)
        {
            days.impressionCount = state.ImpressionCount;
            days.impressionDay = state.ImpressionDay;
        }
    }

    private static void Read(RewardMultiplierStateData? state, RewardMultiplierDataModel multiplier)
    {
        if (state != null)
        {
            // Universal time here, unlike the local times of the lives, because SerializeInternal
            // writes both with the universal variant of the conversion.
            multiplier.lastUsedDateTime = StateTimeUtility.ToUniversal(state.LastUsedDateTime);
            multiplier.endDateTime = StateTimeUtility.ToUniversal(state.EndDateTime);
        }
    }
}
