/*
 * Collects the tutorials that one level may need and picks those that are due.
 * ValidateBlockerTutorialsToShow filters the list built by the constructor and remembers the names
 * it returned; CompleteSpawnedTutorials later marks just those names as seen, so it needs a
 * validation before it. What has been seen is kept in TutorialsDataModel, while Displayed and
 * Closed send analytics and leave that state alone.
 */
using Modules.InLevelTutorialFlow;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Tutorial;

namespace NewBoardEngine.Blockers;

/// <summary>Everything that one level may have to explain.</summary>
public sealed class BlockersTutorialViewData
{
    private readonly IPlayerProgress _playerProgress;
    private readonly TutorialsDataModel _tutorialsDataModel;
    private readonly IAppCycleAnalyticsService _analytics;
    private readonly List<IBlockerTutorialViewData> _blockersViewData;
    /// <summary>
    /// Names from the latest validation, replaced on each call, so that completion covers that
    /// round and not an earlier one.
    /// </summary>
    private readonly List<string> _spawnedTutorials = [];

    public BlockersTutorialViewData(
        InLevelTutorialSettings settings, IPlayerProgress playerProgress, Container instantiator, TutorialsDataModel tutorialsDataModel)
    {
        _playerProgress = playerProgress;
        _tutorialsDataModel = tutorialsDataModel;
        _analytics = instantiator.Resolve<IAppCycleAnalyticsService>();
        _blockersViewData =
        [
            instantiator.Create<BombBlockerTutorialViewData>(),
            instantiator.Create<MudBlockerTutorialViewData>(),
            instantiator.Create<IceBlockerTutorialViewData>(),
            instantiator.Create<MovingPlatformBlockerTutorialViewData>(),
            instantiator.Create<ConveyorBeltBlockerTutorialViewData>(),
            instantiator.Create<GateBlockerTutorialViewData>(),
            instantiator.Create<ChestBlockerTutorialViewData>(),
            instantiator.Create<SpecialItemTutorialViewData>(),
            instantiator.Create<SuperBoosterTutorialViewData>(),
            .. settings.GetDynamicItemsIds().Select(id => instantiator.Create<DynamicItemBlockerTutorialViewData>(id)),
        ];
        // Settings are handed over once here, before CanShow is asked for the first time.
        foreach (var blocker in _blockersViewData)
            blocker.Initialize(settings);
    }

    /// <summary>The popup that is open.</summary>
    public BlockerTutorialPopup? TutorialPopup { get; set; }

    public Queue<IBlockerTutorialViewData> ValidateBlockerTutorialsToShow()
    {
        _spawnedTutorials.Clear();
        // The filter keeps the list's order: if bomb is already seen and mud and ice can show, the
        // queue is mud, ice. The queue is filled at once, so completing a tutorial later doesn't
        // take it out.
        var due = new Queue<IBlockerTutorialViewData>(
            _blockersViewData.Where(blocker => blocker.CanShow() && !_tutorialsDataModel.IsSeenFtue(blocker.BlockerName)));
        _spawnedTutorials.AddRange(due.Select(static blocker => blocker.BlockerName));
        return due;
    }

    public void CompleteSpawnedTutorials() => _spawnedTutorials.ForEach(CompleteTutorial);
    /// <summary>
    /// Repeating this for the same id sets the same state again.
    /// </summary>
    public void CompleteTutorial(string tutorialId) => _tutorialsDataModel.SetFtueState(tutorialId, true);

    public void Displayed(string blockerName) => Report(blockerName, isDisplayed: true);
    public void Closed(string blockerName) => Report(blockerName, isDisplayed: false);

    private void Report(string blockerName, bool isDisplayed) =>
        _analytics.SendTutorialStepEvent(blockerName, _playerProgress.GetProgress, isDisplayed);
}
