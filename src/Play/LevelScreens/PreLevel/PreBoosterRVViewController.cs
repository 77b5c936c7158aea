/*
 * Runs the button that offers boosters for watching a video before a level, and holds the
 * conditions for making that offer. Activate must come first: it prepares the command that starts
 * the level and keeps the config whose boosters are shown. A click checks lives, and once the ad
 * has been shown, the boosters of that same config are added, saved and taken into the level. The
 * conditions class shares KindOf with the controller, so both read booster names alike.
 */
using Data.DataBaseNS;
using Levels.Difficulty;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Lives;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Offers a video before a level. After watching it, the player starts the level at once, with the boosters that it pays.</summary>
public sealed class PreBoosterRVViewController : RewardedAdsViewController
{
    private readonly LocalizedText _words;
    private IPreBoosterProviderContainer _preBoosterProviderContainer = null!;
    private IHoleGameController _level = null!;
    private PreBoosterPlayOrRestartOrContinueCommand? _play;
    private PreBoosterRVConfigItem? _cachedConfig;

    public PreBoosterRVViewController() => FreeButton = VideoButton(out _words, 315, 194);

    [Inject]
    public void Receive(IPreBoosterProviderContainer preBoosters, IHoleGameController level) =>
        (_preBoosterProviderContainer, _level) = (preBoosters, level);

    public Button FreeButton { get; }

    protected override string placementKey => "preLevel";

    /// <summary>
    /// Names that KindOf doesn't know are skipped, and a missing config gives an empty sequence. It
    /// is evaluated anew on each use, and a name listed twice counts twice.
    /// </summary>
    private IEnumerable<PreBoosterKind> Kinds => _cachedConfig?.PreBoosterRewardNames?.Select(KindOf).OfType<PreBoosterKind>() ?? [];

    public void Activate(PreBoosterPopUpLocation location, GameState state, ButtonLocation buttonLocation, bool isFromContinue)
    {
        _play = new PreBoosterPlayOrRestartOrContinueCommand(location, state, buttonLocation, isFromContinue);
        // Kept until the next Activate, so the boosters paid after the video are the ones drawn on
        // the button. Without a service or with another type of config it is null, and the button
        // shows no pictures.
        _cachedConfig = (RewardedAdsService?.GetConfig(placementKey) as PreBoosterRVPlacementData)?.MatchedConfig;
        _words.SetNonLocalizedText($"+1 {string.Concat(Kinds.Select(static kind => $"<sprite={GiftPictures.Of(kind)}>"))}");
    }

    public override void OnClick()
    {
        // The video leads straight into a level, so a player without lives gets the popup about
        // lives instead.
        if (LifeSystemData.CanUseLives())
            base.OnClick();
        else
            new ShowNoLivesLeftPopupCommand(isOutOfLives: true).Execute();
    }

    /// <summary>Null if the name isn't that of a pre-booster.</summary>
    internal static PreBoosterKind? KindOf(string? name) =>
        Enum.TryParse<PreBoosterKind>(name, ignoreCase: true, out var kind) && Enum.IsDefined(kind) && kind != PreBoosterKind.None ? kind : null;

    protected override void AdShownSuccessfully()
    {
        base.AdShownSuccessfully();
        // The level before may still stand. Ended later, it would take along what the video has brought.
        _level.DeinitializeLevel();
        // Each kind is both added for the coming level and marked in the inventory data.
        foreach (var kind in Kinds)
        {
            _preBoosterProviderContainer.Add(kind, PreBoosterSource.Inventory);
            // If the level is never shown, the player has one.
            NewPreboosterData.Instance.model.InventoryData[kind].IsTakenAlong = true;
        }
        // Saved once after all kinds are marked, and before the command starts the level.
        NewPreboosterData.SaveData();
        _play?.Execute();
    }
}

/// <summary>Whether an offer fits the next level and what the player has.</summary>
public sealed class PreBoosterRVCanShowConditions(
    ILevelDifficultyService levelDifficultyService, IPreboosterInventoryService preboosterInventoryService, INelvoMasterProgressService masters)
    : IPreBoosterRVCanShowConditions
{
    private const string Regular = "Regular";

    public bool CheckLevelType(List<string>? levelTypes)
    {
        // A missing or empty list sets no restriction.
        if (levelTypes is not { Count: > 0 })
            return true;
        // Membership hides the real difficulty: a masters player counts as EGT even before a hard
        // level, so a list with only "Hard" doesn't fit.
        var current = $"{(masters.HasJoined() ? LevelDifficulty.EGT : levelDifficultyService.GetLevelDifficultyForProgress())}";
        // "Regular" in the config stands for Normal, and case is ignored. The list "regular",
        // "hard" thus fits Normal and Hard levels, but not SuperHard.
        return levelTypes.Exists(type => current.Equals(
            type.Equals(Regular, StringComparison.OrdinalIgnoreCase) ? $"{LevelDifficulty.Normal}" : type, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// One fulfilled condition is enough, and the limit is inclusive: with a MaxAmount of 2, owning
    /// 2 fits and owning 3 doesn't. Unlike the level types, a missing or empty list gives false. An
    /// unknown booster name or a missing handler never fulfils a condition.
    /// </summary>
    public bool CheckMaxInventory(List<PreBoosterMaxInventoryCondition>? conditions) => conditions?.Exists(condition =>
        PreBoosterRVViewController.KindOf(condition.BoosterName) is { } kind
        && preboosterInventoryService.GetPreboosterInventoryHandler(kind)?.ViewData.Amount.Value <= condition.MaxAmount) == true;
}
