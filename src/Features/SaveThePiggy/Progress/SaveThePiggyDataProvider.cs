using FeatureToggles.Runtime;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SecondaryProgression.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>A stage as shown in the list.</summary>
/// <param name="Id">The stage's name in the configuration.</param>
/// <param name="Thumbnail">The stage's picture, if it has one.</param>
/// <param name="UnlocksAt">The level that the player must reach first, or -1.</param>
/// <param name="Stars">The stars with which it was won.</param>
/// <param name="IsUpcoming">True if other stages come first.</param>
public sealed record SaveThePiggyStageViewData(
    string EventId, int Index, GenericRewardsData? Rewards, bool IsCompleted, bool IsClaimed,
    bool IsCurrentStage, string Id, IAsset? Thumbnail, int UnlocksAt, int Stars, bool IsUpcoming)
    : MiniGameStageViewData(Index, 1, Rewards, IsCompleted, IsClaimed, IsCurrentStage, EventId)
{
    public bool IsProgressLocked => UnlocksAt > 0;
}

/// <summary>Answers whatever is asked of stages and how far the player is.</summary>
public interface ISaveThePiggyDataProvider
{
    string EventId { get; }
    int CurrentStageIndex { get; }

    /// <summary>The number of stages that are loaded ahead.</summary>
    int StagesLookupCount { get; }

    /// <summary>Seconds.</summary>
    int LevelDuration { get; }
    int AttemptNum { get; }
    int CooldownConfigSeconds { get; }

    /// <summary>The event has a lesson, and its first stage can be played.</summary>
    bool IsFtueEnabled { get; }
    bool IsFtueConfigEnabled { get; }

    /// <summary>The player is offered a hint in this attempt.</summary>
    bool IsHintEnabled { get; set; }
    List<SaveThePiggyCompletedStage> CompletedStages { get; }
    void Initialize(string eventId, SecondaryProgressionConfig config, SaveThePiggyStagesController stagesController);
    SecondaryProgressionConfig? GetConfig();

    /// <returns>A new one each time; nothing while it isn't on the device.</returns>
    SaveThePiggyStageData? GetStageData(int stageIndex);

    /// <summary>Beyond the last one it is the last.</summary>
    SecondaryStageConfig? GetStageConfig(int stageIndex);
    List<SaveThePiggyStageViewData> GetStagesViewData(int currentStageIndex);
    List<int> GetCurrentlyUnlockedStageIndices();
}

public sealed class SaveThePiggyDataProvider(
    ISaveThePiggyBalance balance, IPlayerState playerState, ISecondaryProgressionStageLoader stageLoader,
    IConfigDefaultsService configDefaultsService, MiniGamesBalanceData miniGames)
    : ISaveThePiggyDataProvider
{
    private const int Unlocked = -1;

    private SecondaryProgressionConfig? _config;
    private SaveThePiggyStagesController? _stagesController;

    public string EventId { get; private set; } = "";
    public int CurrentStageIndex => miniGames.GetState(EventId)?.StageIndex ?? 0;
    public int StagesLookupCount => configDefaultsService.GetClientDefault("levels_secondary_lookup_count", 3);
    public int LevelDuration => _config?.LevelDuration?.Value ?? 0;
    public int AttemptNum => balance.GetAttemptNum();
    public int CooldownConfigSeconds => _config?.CooldownSecs?.Value ?? 0;
    public bool IsFtueEnabled => IsFtueConfigEnabled && GetUnlockLevel(Find(0)) == Unlocked;
    public bool IsFtueConfigEnabled => _config?.FtueEnabled is { Value: true } ftue && CurrentStageIndex >= ftue.FromStage;
    public bool IsHintEnabled { get; set; }
    public List<SaveThePiggyCompletedStage> CompletedStages => balance.GetCompletedStages();

    private List<SecondaryStageConfig> Stages => _config?.Stages ?? [];

    public void Initialize(string eventId, SecondaryProgressionConfig config, SaveThePiggyStagesController stagesController) =>
        (EventId, _config, _stagesController) = (eventId, config, stagesController);

    public SecondaryProgressionConfig? GetConfig() => _config;

    public SaveThePiggyStageData? GetStageData(int stageIndex)
    {
        if (Find(stageIndex) is not { } stage || stageLoader.GetCachedLevelJson(stage.Id) is not { Length: > 0 } text
            || JsonConvert.DeserializeObject<SaveThePiggyStageData>(text) is not { } data)
            return null;
        data.Duration = LevelDuration;
        data.StageIndex = stageIndex;
        return data;
    }

    public SecondaryStageConfig? GetStageConfig(int stageIndex) =>
        Find(stageIndex) ?? (stageIndex >= CurrentStageIndex ? Stages.LastOrDefault() : null);

    public List<SaveThePiggyStageViewData> GetStagesViewData(int currentStageIndex) => Stages.ConvertAll(stage =>
    {
        var won = CompletedStages.Find(won => won.Index == stage.Index);
        return new SaveThePiggyStageViewData(
            EventId, stage.Index, stage.Rewards, IsCompleted: won != null,
            IsClaimed: won != null && _stagesController?.IsRewardClaimed(stage.Index) == true,
            IsCurrentStage: currentStageIndex == stage.Index, stage.Id, ThumbnailOf(stage),
            GetUnlockLevel(stage), won?.Stars ?? 0, IsUpcoming: currentStageIndex < stage.Index);
    });

    public List<int> GetCurrentlyUnlockedStageIndices() =>
        [.. GetStagesViewData(CurrentStageIndex).Where(static stage => stage.UnlocksAt == Unlocked).Select(static stage => stage.Index)];

    private SecondaryStageConfig? Find(int stageIndex) => Stages.Find(stage => stage.Index == stageIndex);

    /// <summary>Levels are counted from 1 where players read it.</summary>
    private int GetUnlockLevel(SecondaryStageConfig? stage) =>
        stage?.Meta is { MinLevel: > 0 and var level } && playerState.Progress < level ? level + 1 : Unlocked;

    private static RemoteSpriteAsset? ThumbnailOf(SecondaryStageConfig stage) =>
        stage.Thumbnail is { Url.Length: > 0 } thumbnail ? new RemoteSpriteAsset(thumbnail.Url, SaveThePiggyRemoteSpriteConfigStages.Id) : null;
}
