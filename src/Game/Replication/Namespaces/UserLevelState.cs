/*
 * Describes the player's level progress as one replicated state named "level". SerializeInternal
 * gathers the values of several data models into a LevelStateData, with the Convert overloads
 * building the nested records, and Deserialize in the other half of the class writes them back.
 * Belongings offers a second view of the same models: named amounts, each with an action that adds
 * to it. All of them work on the live models of the provider they are given, and the class itself
 * keeps no player data.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime;
using Modules.HoleGame.Runtime.Balance;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Nelvora.Game.Ads;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;

namespace Quillfen.Nelvora.States;

public sealed partial class UserLevelState : StateServiceBase<LevelStateData>
{
    public const string Name = "level";

    /// <summary>
    /// None is left out because it is no kind that a player can own. Writing and reading both go
    /// through this list, so they agree on the keys.
    /// </summary>
    private static readonly PreBoosterKind[] PreBoosterKinds =
        [.. Enum.GetValues<PreBoosterKind>().Where(static kind => kind != PreBoosterKind.None)];

    /// <summary>
    /// The scope lists the models that SerializeInternal and Deserialize fetch. A model that is
    /// newly used there belongs in this list, too.
    /// </summary>
    public UserLevelState(ILogger logger) : base(logger) => DataModelScope =
    [
        typeof(PlayerModel), typeof(BoosterModel), typeof(PreboosterModel), typeof(LifeSystemModel), typeof(TimedRewardedButtonsDataModel),
        typeof(RewardMultiplierDataModel), typeof(LevelWinStreakDataModel),
        typeof(GeneralLevelWinStreakDataModel), typeof(RewardedAdsStateDataModel), typeof(HoleGameData),
    ];

    public override string Domain => Name;
    public override bool IsMigratedFromLegacy => true;

    /// <summary>
    /// Both dictionaries are built from the enums, so the inventories must hold an entry for each
    /// kind, and no two kinds may map to the same name, or ToDictionary throws. Placements that are
    /// null stay null here and are read back as an empty collection.
    /// </summary>
    protected override LevelStateData SerializeInternal(IDataModelProvider provider)
    {
        var (player, hole) = (provider.Get<PlayerModel>()!, provider.Get<HoleGameData>()!);
        var (boosters, preBoosters) = (provider.Get<BoosterModel>()!.InventoryData, provider.Get<PreboosterModel>()!.InventoryData);
        var (streak, days) = (provider.Get<LevelWinStreakDataModel>()!, provider.Get<TimedRewardedButtonsDataModel>()!.days);
        var (advertisements, multiplier) = (provider.Get<RewardedAdsStateDataModel>()!, provider.Get<RewardMultiplierDataModel>()!);
        return new LevelStateData
        {
            Boosters = Enum.GetValues<BoosterType>().ToDictionary(BoosterToStringMapper.AsString, type => Convert(boosters[type])),
            PreBoosters = PreBoosterKinds.ToDictionary(PreBoosterMapper.ToStateName, kind => (PreboosterStateData?)Convert(preBoosters[kind])),
            Level = player.Progress,
            egtLevel = player.Round,
            LevelWinStreakData = new(streak.CurrentStep, streak.HasTutorialBeenShown),
            GeneralLevelWinStreak = provider.Get<GeneralLevelWinStreakDataModel>()!.GeneralLevelWinStreak,
            Life = Convert(provider.Get<LifeSystemModel>()!),
            RewardedAds = new(days.impressionCount, days.impressionDay),
            RewardedAdsV2 = new(advertisements.PlacementsStateData is { } placements ? new(placements) : null, advertisements.LastAdView),
            RewardMultiplier = new(
                StateTimeUtility.UniversalToUnixTimeMillisecondsSafe(multiplier.lastUsedDateTime),
                StateTimeUtility.UniversalToUnixTimeMillisecondsSafe(multiplier.endDateTime)),
            FreeBombUsage = hole.FreeBombUsage,
            TotalScore = hole.TotalStarsAmount,
        };
    }

    /// <summary>
    /// Each entry has a name, the present amount and an action that adds to the model. The action
    /// takes a difference, not a new total: with 120 stars, passing 5 gives 125. The claimed flag
    /// of a prebooster is expressed as 1 or 0 under the prefix "first", which keeps it apart from
    /// the amount of the same kind. Adding to it can set the flag but can't clear it.
    /// </summary>
    public override IEnumerable<Belonging> Belongings(IDataModelProvider models)
    {
        var (lives, preBoosters) = (models.Get<LifeSystemModel>()!, models.Get<PreboosterModel>()!.InventoryData);
        var hole = models.Get<HoleGameData>()!;
        return
        [
            new("limitlessLife", lives.lifeQueue, more => lives.lifeQueue += more),
            new("stars", hole.TotalStarsAmount, more => hole.TotalStarsAmount += more),
            .. models.Get<BoosterModel>()!.InventoryData.Select(static kind => new Belonging($"{kind.Key}", kind.Value.Amount, kind.Value.Add)),
            .. preBoosters.Select(static kind => new Belonging($"{kind.Key}", kind.Value.Amount, kind.Value.Add)),
            // Otherwise the first ones of a kind would be given again.
            .. preBoosters.Select(static kind => new Belonging(
                $"first{kind.Key}", kind.Value.IsInitialInventoryClaimed ? 1 : 0, more => kind.Value.IsInitialInventoryClaimed |= more > 0)),
        ];
    }

    /// <summary>
    /// The cast drops fractions of a millisecond, so 1500.7 becomes 1500. The arguments go by
    /// position, and neighbours of the same type could be swapped without a compile error.
    /// </summary>
    private static BoosterStateData Convert(BoosterInventoryData booster) => new(
        booster.Amount, booster.TimeLimitedActivationDateMs, (long)booster.TimeLimitedDuration.TotalMilliseconds,
        (long)booster.TimeLimitedInventory.TotalMilliseconds, booster.TutorialShowKind, booster.HasPlayerClaimInitialInventory);

    private static PreboosterStateData Convert(PreboosterInventoryData preBooster) => new(
        preBooster.Amount, preBooster.TimeLimitedActivationDateMs,
        (long)preBooster.TimeLimitedDuration.TotalMilliseconds, preBooster.IsInitialInventoryClaimed);

    /// <summary>
    /// RefillStartTime and limitlessLifeStartTime are converted to Unix milliseconds here and
    /// turned back with ToLocal on reading. The other values pass through unchanged.
    /// </summary>
    private static LifeStateData Convert(LifeSystemModel lives) => new(
        lives.CurrentLifeCount, StateTimeUtility.ToUnixTimeMillisecondsSafe(lives.RefillStartTime),
        StateTimeUtility.ToUnixTimeMillisecondsSafe(lives.limitlessLifeStartTime),
        lives.limitlessLifeStartTimeUTC, lives.limitlessLifeDuration, lives.lifeQueue);
}
