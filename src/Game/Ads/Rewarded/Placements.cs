/*
 * Decides for each place in the game whether a video may be offered. The base class holds the
 * shared checks on cap, level range, masters and attempt, and the placements combine them with
 * their own in CanShow. Placements derived from NotingRewardedAdsPlacement also listen for
 * finished videos and mark themselves as watched in the running level. PreBoosterRVPlacement
 * instead picks one of several offers and counts each by a key. SetPlacementName has to come
 * before use, since marks and keys are built from the name.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Level.Scripts.Service;
using Nelvora.Game.Boosters;
using Nelvora.Game.Masters;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>A place in the game that offers videos. It decides when; its view gives the reward.</summary>
public interface IRewardedAdsPlacement
{
    /// <summary>
    /// The name identifies the placement in signals and in the stored counts.
    /// </summary>
    void SetPlacementName(string name);

    /// <param name="placementWatchedAds">Today.</param>
    bool CanShow(int placementWatchedAds);
    IRewardedAdsPlacementData GetPlacementData();
    void OnAdSuccessfullyWatched(IRewardedAdsData data);
    void OnCapsReset(IRewardedAdsData data);
}

/// <summary>Questions about the player on which placements depend.</summary>
public sealed class PlacementQuestions(
    IRewardedAdsInLevelData inLevel, ILevelAttemptNumberService attempts, INelvoMasterProgressService masters, IBoosterInventoryService inventory,
    IRewardedAdsData daily, IPreBoosterRVCanShowConditions preLevel)
{
    /// <summary>
    /// Most of these properties pass the question on to a service when read, so an answer can
    /// change between two calls of CanShow.
    /// </summary>
    public IRewardedAdsInLevelData InLevel => inLevel;
    public IRewardedAdsData Daily => daily;
    public IPreBoosterRVCanShowConditions? PreLevel => preLevel;
    public int Attempt => attempts.GetLevelAttemptNumber();
    public bool IsInMasters => masters.HasJoined();
    public bool HasUndo => inventory.GetBoosterHandler(BoosterType.SizeIncrease).CanUse();
}

public abstract class BaseRewardedAdsPlacement<T>(T placementData, PlacementQuestions player) : IRewardedAdsPlacement
    where T : class, IRewardedAdsPlacementData
{
    /// <summary>
    /// Empty until SetPlacementName is called.
    /// </summary>
    protected string PlacementName { get; private set; } = "";
    protected T Data => placementData;
    protected PlacementQuestions Player => player;

    public void SetPlacementName(string name) => PlacementName = name;
    public IRewardedAdsPlacementData GetPlacementData() => placementData;
    public abstract bool CanShow(int placementWatchedAds);
    public virtual void OnAdSuccessfullyWatched(IRewardedAdsData data) { }
    public virtual void OnCapsReset(IRewardedAdsData data) { }

    /// <summary>
    /// The cap is the number of videos allowed: with a cap of 3, counts of 0 to 2 pass and 3 does
    /// not. A cap of 0 closes the placement.
    /// </summary>
    protected bool CheckPlacementCapCondition(int placementWatchedAds) => placementWatchedAds < placementData.CapLimit;

    /// <param name="minLevel">The player has reached it.</param>
    /// <param name="maxLevel">0 stands for no end.</param>
    protected static bool CheckMinMaxLevelCondition(int minLevel, int maxLevel) =>
        minLevel <= PlayerData.Progress && (maxLevel == 0 || PlayerData.Progress <= maxLevel);

    /// <summary>
    /// Only players who have joined the masters can fail this, and only if the placement is not
    /// meant to appear there.
    /// </summary>
    protected bool CheckNelvoMastersCondition(bool appearInNelvoMasters) => appearInNelvoMasters || !player.IsInMasters;
    protected bool CheckMinimalAttemptCondition(int minimalAttempt) => player.Attempt >= minimalAttempt;
}

/// <summary>A placement that remembers that its video was watched in the running level.</summary>
public abstract class NotingRewardedAdsPlacement<T> : BaseRewardedAdsPlacement<T>, IDisposable where T : class, IRewardedAdsPlacementData
{
    private readonly Listeners _signals = new();

    /// <summary>
    /// Listening begins before the placement has its name. That works because the name is read only
    /// when a signal arrives.
    /// </summary>
    protected NotingRewardedAdsPlacement(T placementData, PlacementQuestions player) : base(placementData, player) =>
        _signals.Listen<RewardedAdFinishedSignal>(OnAdFinishedSuccessfully);

    /// <summary>
    /// Has to be called when the placement is dropped, or its handler would go on marking videos as
    /// watched.
    /// </summary>
    public void Dispose() => _signals.End();

    private void OnAdFinishedSuccessfully(AdInfo ad, string placement)
    {
        // The signal comes for videos of other placements too, so only the own name counts.
        if (placement == PlacementName)
            Player.InLevel.MarkPlacementAsWatched(placement);
    }
}

/// <summary>A video that brings the player back into a level.</summary>
public abstract class PlayOnRewardedAdsPlacement<T>(T placementData, PlacementQuestions player) : NotingRewardedAdsPlacement<T>(placementData, player)
    where T : PlayOnRewardedAdsPlacementData
{
    public override bool CanShow(int placementWatchedAds) =>
        CheckPlacementCapCondition(placementWatchedAds) && CheckMinMaxLevelCondition(Data.MinLevel, Data.MaxLevel)
        && CheckNelvoMastersCondition(Data.AppearInNelvoMaster) && CheckAreYouSureUsageCondition();

    /// <summary>An unknown name has no offers.</summary>
    protected static TChoice ChoiceOf<TChoice>(string? name) where TChoice : struct, Enum =>
        Enum.TryParse<TChoice>(name, ignoreCase: true, out var choice) && Enum.IsDefined(choice) ? choice : default;

    /// <summary>
    /// Chooses how often the offer may return in one attempt: once until its video is watched, on
    /// each popup, or only before the first revive. The setting is text, read without regard to
    /// case; an unknown name, or a number without a member, falls back to the enum's default value.
    /// </summary>
    private bool CheckAreYouSureUsageCondition() => ChoiceOf<AdsAreYouSureUsage>(Data.AreYouSureUsage) switch
    {
        AdsAreYouSureUsage.OneAdPerAttempt => !Player.InLevel.IsPlacementWatched(PlacementName),
        AdsAreYouSureUsage.AllAreYouSurePopUp => true,
        AdsAreYouSureUsage.FirstAreYouSurePerAttempt => Player.InLevel.ReviveCount == 0,
        AdsAreYouSureUsage.Unspecified => false,
    };
}

public sealed class BombRewardedAdsPlacement(BombRewardedAdsPlacementData data, PlacementQuestions player)
    : PlayOnRewardedAdsPlacement<BombRewardedAdsPlacementData>(data, player)
{
    /// <summary>
    /// Adds the state of the inventory to the shared checks. The offer can be limited to players
    /// who have no undo left to use.
    /// </summary>
    public override bool CanShow(int placementWatchedAds) =>
        base.CanShow(placementWatchedAds) && CheckInventoryStateCondition(ChoiceOf<BombInventoryState>(Data.UndoInventoryState));

    private bool CheckInventoryStateCondition(BombInventoryState state) => state switch
    {
        BombInventoryState.AnyInventoryState => true,
        BombInventoryState.NoUndosInPlayersInventory => !Player.HasUndo,
        BombInventoryState.Unspecified => false,
    };
}

public sealed class OutOfSpaceRewardedAdsPlacement(OutOfSpaceRewardedAdsPlacementData data, PlacementQuestions player)
    : PlayOnRewardedAdsPlacement<OutOfSpaceRewardedAdsPlacementData>(data, player)
{
    /// <summary>
    /// Adds a lower bound on attempts: with MinAttempt 3, the offer stays away until the attempt
    /// number is 3.
    /// </summary>
    public override bool CanShow(int placementWatchedAds) => base.CanShow(placementWatchedAds) && CheckMinimalAttemptCondition(Data.MinAttempt);
}

public sealed class OutOfTimeRewardedAdsPlacement(OutOfTimeRewardedAdsPlacementData data, PlacementQuestions player)
    : PlayOnRewardedAdsPlacement<OutOfTimeRewardedAdsPlacementData>(data, player)
{
    public override bool CanShow(int placementWatchedAds) => base.CanShow(placementWatchedAds) && CheckMinimalAttemptCondition(Data.MinAttempt);
}

/// <summary>Asked when the level counts as won already: its range lies one higher.</summary>
public sealed class LevelWonRewardedAdsPlacement(LevelWonRewardedAdsPlacementData data, PlacementQuestions player)
    : BaseRewardedAdsPlacement<LevelWonRewardedAdsPlacementData>(data, player)
{
    /// <summary>
    /// With levels 10 to 20 configured, progress from 11 to 21 passes, because winning level 10 has
    /// already moved progress to 11. A maximum of 0 has to stay 0: raised to 1, it would no longer
    /// mean "no end".
    /// </summary>
    public override bool CanShow(int placementWatchedAds) =>
        CheckPlacementCapCondition(placementWatchedAds) && CheckMinMaxLevelCondition(Data.MinLevel + 1, Data.MaxLevel == 0 ? 0 : Data.MaxLevel + 1)
        && CheckNelvoMastersCondition(Data.AppearInNelvoMaster);
}

public sealed class OutOfLivesRewardedAdsPlacement(OutOfLivesRewardedAdsPlacementData data, PlacementQuestions player)
    : BaseRewardedAdsPlacement<OutOfLivesRewardedAdsPlacementData>(data, player)
{
    /// <summary>
    /// Offered only when no life is left; a single remaining life is enough to withhold it.
    /// </summary>
    public override bool CanShow(int placementWatchedAds) =>
        LifeSystemData.CurrentLifeCount < 1
        && CheckPlacementCapCondition(placementWatchedAds)
        && CheckMinMaxLevelCondition(Data.MinLevel, Data.MaxLevel)
        && CheckNelvoMastersCondition(Data.AppearInNelvoMaster);
}

/// <summary>Offers of a small game.</summary>
public abstract class SaveThePiggyRewardedAdsPlacement(RewardedAdsPlacementData data, PlacementQuestions player)
    : NotingRewardedAdsPlacement<RewardedAdsPlacementData>(data, player)
{
    /// <summary>
    /// Neither masters nor attempts matter here, only the cap and the level range.
    /// </summary>
    public override bool CanShow(int placementWatchedAds) =>
        CheckPlacementCapCondition(placementWatchedAds) && CheckMinMaxLevelCondition(Data.MinLevel, Data.MaxLevel);
}

/// <summary>
/// Adds no rule of its own; the two placements differ only in the type of their data.
/// </summary>
public sealed class SaveThePiggyCooldownRewardedAdsPlacement(SaveThePiggyCooldownRewardedAdsPlacementData data, PlacementQuestions player)
    : SaveThePiggyRewardedAdsPlacement(data, player);
public sealed class SaveThePiggyHintRewardedAdsPlacement(SaveThePiggyHintRewardedAdsPlacementData data, PlacementQuestions player)
    : SaveThePiggyRewardedAdsPlacement(data, player);

/// <summary>The first of several offers that fits. Each has a limit of its own.</summary>
public sealed class PreBoosterRVPlacement(PreBoosterRVPlacementData data, PlacementQuestions player)
    : BaseRewardedAdsPlacement<PreBoosterRVPlacementData>(data, player)
{
    public const char KeyMark = '#';

    /// <summary>
    /// Does more than answer: it stores the matching offer, which OnAdSuccessfullyWatched counts
    /// later. The order of Configs decides when several fit. The count passed in is not used, since
    /// each offer is checked against its own. No match, or no configuration, stores null and gives
    /// false.
    /// </summary>
    public override bool CanShow(int placementWatchedAds) => (Data.MatchedConfig = Data.Configs?.FirstOrDefault(Fits)) != null;

    public override void OnAdSuccessfullyWatched(IRewardedAdsData data)
    {
        // Counts for the offer that the latest CanShow found; without a match nothing is counted.
        if (Data.MatchedConfig is { } offer)
            data.IncrementPlacementData(GetConfigKey(offer));
    }

    /// <summary>Offers that there are no more don't stay behind.</summary>
    public override void OnCapsReset(IRewardedAdsData data)
    {
        // Without stored counts there is nothing to reset.
        if (data.PlacementsStateData is not { } counts)
            return;
        // Copies the counts of other placements only. The mark belongs to the prefix, so a
        // placement named "pre" doesn't take the keys of "pre2".
        var others = counts.Where(count => !count.Key.StartsWith(PlacementName + KeyMark, StringComparison.Ordinal)).ToDictionary();
        foreach (var offer in Data.Configs ?? [])
            others[GetConfigKey(offer)] = 0;
        // Stores the new counts only if something differs. Stored p#a=2, p#b=1 and x#c=4 with
        // offers a and d give x#c=4, p#a=0 and p#d=0: the size is the same, but Except finds the
        // changed pairs.
        if (others.Count != counts.Count || others.Except(counts).Any())
            data.PlacementsStateData = others;
    }

    /// <summary>
    /// Without stored counts the comparison is with null and therefore false, so no offer fits; a
    /// key that is merely missing counts as 0. MinAttempt is lowered by one but not below 0: 3
    /// passes from attempt number 2, and both 0 and 1 pass from 0.
    /// </summary>
    private bool Fits(PreBoosterRVConfigItem offer) =>
        offer.IsActive
        && Player.Daily.PlacementsStateData?.GetValueOrDefault(GetConfigKey(offer)) < offer.CapLimit
        && PlayerData.Progress >= offer.MinLevel
        && Player.Attempt >= Math.Max(offer.MinAttempt - 1, 0)
        && Player.PreLevel is { } conditions
        && conditions.CheckLevelType(offer.LevelTypes)
        && conditions.CheckMaxInventory(offer.MaxInventoryAmounts);

    /// <summary>
    /// Sorting makes the key independent of the configured order: "Hard, Easy" and "Easy, Hard"
    /// both end in "#Easy,Hard". Offers with the same level types therefore share one count.
    /// Changing this format would cut offers off from their stored counts.
    /// </summary>
    private string GetConfigKey(PreBoosterRVConfigItem offer) =>
        $"{PlacementName}{KeyMark}{string.Join(',', (offer.LevelTypes ?? []).Order(StringComparer.Ordinal))}";
}
