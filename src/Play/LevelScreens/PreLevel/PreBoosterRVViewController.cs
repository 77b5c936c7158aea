using Data.DataBaseNS;
using Levels.Difficulty;
using Modules.Gift.Scripts;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Lives;
using Nelvora.Game.Masters;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The offer holds only for players who have at most so many of a pre-booster.</summary>
public sealed record PreBoosterMaxInventoryCondition
{
    [JsonProperty("boosterName")] public string? BoosterName { get; init; }
    [JsonProperty("maxAmount")] public int MaxAmount { get; init; }
}

/// <summary>One offer: who gets it, and what it brings.</summary>
public sealed record PreBoosterRVConfigItem
{
    [JsonProperty("isActive")] public bool IsActive { get; init; }
    [JsonProperty("capLimit")] public int CapLimit { get; init; }
    [JsonProperty("minLevel")] public int MinLevel { get; init; }
    [JsonProperty("minAttempt")] public int MinAttempt { get; init; }
    [JsonProperty("maxInventoryAmounts")] public List<PreBoosterMaxInventoryCondition>? MaxInventoryAmounts { get; init; }
    [JsonProperty("preBoosterRewardNames")] public List<string>? PreBoosterRewardNames { get; init; }
    [JsonProperty("levelTypes")] public List<string>? LevelTypes { get; init; }
}

/// <summary>All offers before a level, and the one that fits now.</summary>
public sealed record PreBoosterRVPlacementData(List<PreBoosterRVConfigItem> Configs, PreBoosterRVConfigItem? MatchedConfig);

/// <summary>Offers a video before a level. Who has watched it begins at once, with what it brings.</summary>
public sealed class PreBoosterRVViewController(RewardsHolderView _rewardsHolderView) : RewardedAdsViewController
{
    private readonly IPreBoosterProviderContainer? _preBoosterProviderContainer = ServiceLocator.Get<IPreBoosterProviderContainer>();
    private PreBoosterPlayOrRestartOrContinueCommand? _play;
    private PreBoosterRVConfigItem? _cachedConfig;

    protected override string placementKey => "preLevel";

    private IEnumerable<PreBoosterKind> Kinds => _cachedConfig?.PreBoosterRewardNames?.Select(KindOf).OfType<PreBoosterKind>() ?? [];

    public void Activate(PreBoosterPopUpLocation location, GameState state, ButtonLocation buttonLocation, bool isFromContinue)
    {
        _play = new PreBoosterPlayOrRestartOrContinueCommand(location, state, buttonLocation, isFromContinue);
        _cachedConfig = (RewardedAdsService?.GetConfig(placementKey) as PreBoosterRVPlacementData)?.MatchedConfig;
        _rewardsHolderView.SetRewards(
            new GenericRewardsData([.. Kinds.Select(static kind => new GenericRewardData(GenericRewardData.Basic, (int)kind, (int)GiftType.NewPrebooster, 1))]), default);
    }

    public override void OnClick()
    {
        if (LifeSystemData.CanUseLives())
            base.OnClick();
        else
            new ShowNoLivesLeftPopupCommand(isOutOfLives: true, OnClick).Execute();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        _cachedConfig = null;
    }

    /// <summary>Nothing for a name that is no pre-booster's.</summary>
    internal static PreBoosterKind? KindOf(string? name) =>
        Enum.TryParse<PreBoosterKind>(name, ignoreCase: true, out var kind) && Enum.IsDefined(kind) && kind != PreBoosterKind.None ? kind : null;

    protected override void AdShownSuccessfully()
    {
        base.AdShownSuccessfully();
        foreach (var kind in Kinds)
            _preBoosterProviderContainer?.Add(kind, PreBoosterSource.Inventory);
        _play?.Execute();
    }
}

/// <summary>Whether an offer fits the next level and what the player has.</summary>
public interface IPreBoosterRVCanShowConditions
{
    bool CheckLevelType(List<string>? levelTypes);
    bool CheckMaxInventory(List<PreBoosterMaxInventoryCondition>? conditions);
}

public sealed class PreBoosterRVCanShowConditions(
    ILevelDifficultyService levelDifficultyService, IPreboosterInventoryService preboosterInventoryService, INelvoMasterProgressService masters)
    : IPreBoosterRVCanShowConditions
{
    private const string Regular = "Regular";

    public bool CheckLevelType(List<string>? levelTypes)
    {
        if (levelTypes is not { Count: > 0 })
            return true;
        var current = $"{(masters.HasJoined() ? LevelDifficulty.EGT : levelDifficultyService.GetLevelDifficultyForProgress())}";
        return levelTypes.Exists(type => current.Equals(
            type.Equals(Regular, StringComparison.OrdinalIgnoreCase) ? $"{LevelDifficulty.Normal}" : type, StringComparison.OrdinalIgnoreCase));
    }

    public bool CheckMaxInventory(List<PreBoosterMaxInventoryCondition>? conditions) => conditions?.Exists(condition =>
        PreBoosterRVViewController.KindOf(condition.BoosterName) is { } kind
        && preboosterInventoryService.GetPreboosterInventoryHandler(kind)?.ViewData.Amount.Value <= condition.MaxAmount) == true;
}
