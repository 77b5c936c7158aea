/*
 * Lets the rest of the game hold one quest object while the configured kind decides which
 * implementation does the work. UpdateLocalData first chooses the quest through Initialize, then
 * claims the tiles that wait from earlier play. All quest calls are passed on to the chosen
 * object, which is the only state kept here. The installer binds the proxy, the saved data and the
 * shared services that the quests are built from.
 */
using Core.NewInitializationFlow;
using Modules.Gift;
using Modules.GoldenTileQuest.Scripts;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Nelvora.Core.Contracts;
using Nelvora.Features.GoldenTiles.Lobby;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>
/// The quest of the kind that the player's game is set to. The choice holds for the whole run, and clears what the other kinds have kept.
/// </summary>
public sealed class GoldenTileServiceProxy(Container container, ITimeProvider time) : IGoldenTileService, ILocalDataUpdate
{
    /// <summary>
    /// Until Initialize has run, calls go to the disabled quest, so the field is never null.
    /// </summary>
    private IGoldenTileService _quest = new DisabledGoldenTileService(time);

    public LocalDataPlace Place => LocalDataPlace.GoldenTilesOfThisStart;

    public void UpdateLocalData()
    {
        // The order matters: claiming first would reach the disabled quest, and the player's
        // waiting tiles would stay uncounted.
        Initialize();
        ClaimGoldenTileForGameStart();
    }

    public void Initialize()
    {
        // Read just once per call; a configuration that changes later has no effect until
        // Initialize runs again.
        var kind = LiveOpsFeatureFlagConfigDataSaveLoad.Load().gaeKind;
        // Creates only the chosen quest. A number that the enum doesn't know falls into the last
        // arm and gives the disabled quest, just like Disabled itself.
        _quest = kind switch
        {
            GaeKind.UserTriggeredGae => container.Create<GoldenTileService>(),
            GaeKind.CalendricGae => container.Create<CalendricGoldenTileService>(),
            GaeKind.ImprovedCalendricGae => container.Create<ImprovedCalendricGoldenTileService>(),
            GaeKind.Disabled or _ => new DisabledGoldenTileService(time),
        };
        // An unknown kind, such as one added to the configuration later, must not cost the player
        // any progress, so the stored data stays. Disabled is a defined kind and goes on to clear
        // all three stores.
        if (!Enum.IsDefined(kind))
            return;
        // Each store is cleared unless its own kind is chosen. With CalendricGae, for example, the
        // first and third are reset and the second keeps its progress. A new kind with its own
        // store needs a check here as well.
        if (kind != GaeKind.UserTriggeredGae)
            GoldenTileQuestData.Instance.Reset();
        if (kind != GaeKind.CalendricGae)
            CalendricGoldenTileData.Instance.Reset();
        if (kind != GaeKind.ImprovedCalendricGae)
            ImprovedCalendricGoldenTileData.Instance.Reset();
    }

    /// <summary>
    /// Has an effect only for the improved calendar quest; for the other kinds the cast gives null
    /// and nothing happens.
    /// </summary>
    public void ResetGoldenTileProgress() => (_quest as ImprovedCalendricGoldenTileService)?.ResetGoldenTileProgress();

    /// <summary>
    /// This and the calls below read the field anew each time, so whoever holds the proxy gets the
    /// quest chosen by Initialize without fetching it again.
    /// </summary>
    public bool CheckShouldShowCurrentLevel() => _quest.CheckShouldShowCurrentLevel();
    public bool IsActive() => _quest.IsActive();
    public void CheckStarted() => _quest.CheckStarted();
    public void CompleteCurrentGoldenTileQuestStep() => _quest.CompleteCurrentGoldenTileQuestStep();
    public int GetRemainingDurationAsSeconds() => _quest.GetRemainingDurationAsSeconds();
    public int GetCurrentGoldenTileQuestStepIndex() => _quest.GetCurrentGoldenTileQuestStepIndex();
    public int GetCurrentStepTargetGoldenTileCount() => _quest.GetCurrentStepTargetGoldenTileCount();
    public RewardData GetCurrentGoldenTileQuestStepGiftData() => _quest.GetCurrentGoldenTileQuestStepGiftData();
    public GenericRewardsData? GetCurrentGoldenTileQuestStepGenericRewardsData() => _quest.GetCurrentGoldenTileQuestStepGenericRewardsData();
    public void AddToGoldenTileQueue(int amount) => _quest.AddToGoldenTileQueue(amount);
    public int GetRemainingGoldenTileToCompleteStep() => _quest.GetRemainingGoldenTileToCompleteStep();
    public void ClaimGoldenTileForGameStart() => _quest.ClaimGoldenTileForGameStart();
    public void GetFromGoldenTileQueue(int amount) => _quest.GetFromGoldenTileQueue(amount);
    public int GetGoldenTile() => _quest.GetGoldenTile();
    public GoldenTileDataForLevel GetGoldenTileDataForLevel() => _quest.GetGoldenTileDataForLevel();
    public int GetGoldMeltingStep() => _quest.GetGoldMeltingStep();
    public int GetStatus() => _quest.GetStatus();
    public int GetGoldenTileQueue() => _quest.GetGoldenTileQueue();
    public int GetGoldenTileQuestStepsCount() => _quest.GetGoldenTileQuestStepsCount();
    public int GetTotalCollectedGoldenTileCountInEvent() => _quest.GetTotalCollectedGoldenTileCountInEvent();
    public void ResetGoldenTileQueue() => _quest.ResetGoldenTileQueue();
    public void PreventQuestFinish(bool state) => _quest.PreventQuestFinish(state);
    public void SendGaeEventPointsGrantedStat(int amount) => _quest.SendGaeEventPointsGrantedStat(amount);
    public void TryActivateGoldenTileOnFirstLevelToShow() => _quest.TryActivateGoldenTileOnFirstLevelToShow();
    public string GenerateEventId() => _quest.GenerateEventId();
    public OnlineGaeEvent CreateGaeEventStat(string action, string creativeTheme) => _quest.CreateGaeEventStat(action, creativeTheme);
    public string GenerateConfigurationId() => _quest.GenerateConfigurationId();
    public bool ShouldShowLockedGoldenTile() => _quest.ShouldShowLockedGoldenTile();
    public int? GetFirstLevelToShow() => _quest.GetFirstLevelToShow();
    public List<GoldenItemInLevel>? GetGoldenItemsDataForLevel() => _quest.GetGoldenItemsDataForLevel();
}

/// <summary>
/// Binds no quest kind itself, because the proxy creates the one it needs.
/// </summary>
[RootInstaller]
public sealed class GoldenTilesInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // The quests write through refs into the models these holders load, so everyone who works
        // with a quest's progress has to share the same holder.
        container.Bind<GoldenTileQuestDataSaveLoad>().Single();
        container.Bind<GoldenTileQuestConfigDataSaveLoad>().Single();
        container.Bind<CalendricGoldenTileQuestDataSaveLoad>().Single();
        container.Bind<CalendricGoldenTileQuestConfigDataSaveLoad>().Single();
        container.Bind<ImprovedCalendricGoldenTileQuestDataSaveLoad>().Single();
        container.Bind<ImprovedCalendricGoldenTileQuestConfigDataSaveLoad>().Single();
        container.Bind<GoldenTileQuestReporter>().AsInterfaces().AsSelf().Single();
        container.Bind<GoldenTileSteps>().Single();
        // The constructor parameters of this record come from the container too, among them the
        // reporter and the steps bound above.
        container.Bind<QuestServices>().Single();
        container.Bind<GoldenTileCounting>().Single();
        // The chosen quest sits in a field of the proxy, so its interfaces and its own type must
        // lead to the same instance; otherwise one of them would still hold the disabled quest.
        container.Bind<GoldenTileServiceProxy>().AsInterfaces().AsSelf().Single();
    }
}
