/*
 * Shows one stage as a title, its reward or a tick, and a row of item cards. The store calls
 * InitializeData, puts the cards into ItemsParent, and then hands the same cards to
 * InitializeView, keyed by item name. CompleteSection and UnlockItems play later changes and count
 * on the looks which InitializeView has set.
 */
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>A stage of the island: its things, and what it pays.</summary>
public sealed class VanityIslandStoreSectionView : GameView
{
    public const float Width = 1010, Height = 500;
    private const float Gap = 18;

    private readonly LocalizedText _titleText = Label("", LargeInk, 330, align: -1);
    private readonly RewardsHolderView _rewardsHolder = new() { PictureSize = 90, HasAmountsBeside = true };
    private readonly ScenarioBase _activeIdleScenario, _activeToCompleteScenario, _completedIdleScenario;
    /// <summary>
    /// Has to hold a card for every item of the stage, since InitializeView and UnlockItems look
    /// each one up by name and a missing name throws.
    /// </summary>
    private Dictionary<string, VanityIslandStoreItemView> _itemsView = [];
    private VanityIslandViewData _islandViewData = new();
    private VanityIslandSectionViewData? _currentData;
    private bool _isLocked = true;
    private int _index;

    public VanityIslandStoreSectionView()
    {
        SceneObject tick = Icon("check", 84), rewards = Group(520, 100, Row(16, Icon("gift", 90), _rewardsHolder).Right(0));
        Group(
            Width, Height, _titleText.Corner(System.Numerics.Vector2.UnitY, 16, 24),
            rewards.Corner(System.Numerics.Vector2.One, 16, 8), tick.Corner(System.Numerics.Vector2.One, 16, 6),
            ItemsParent = Row(Gap).Bottom(16)).With(this);
        CollectAnimationAnchor = rewards;
        _activeIdleScenario = [Show(rewards), Hide(tick)];
        _completedIdleScenario = [Hide(rewards), Show(tick)];
        // Ends as _completedIdleScenario does, with the rewards hidden and the tick shown, so a
        // stage looks the same after the animation as when it is opened again.
        _activeToCompleteScenario = [Sound(SoundFxType.GiftSound), Meanwhile(Fade(rewards, 0, 0.3f)), Pop(tick, 0.5f), Hide(rewards), Pause(0.2f)];
    }

    /// <summary>The start of the flying reward.</summary>
    public SceneObject CollectAnimationAnchor { get; }
    public SceneObject ItemsParent { get; }

    public void InitializeData(VanityIslandViewData islandViewData, VanityIslandSectionViewData sectionViewData, int index) =>
        (_islandViewData, _currentData, _index) = (islandViewData, sectionViewData, index);

    public async Task InitializeView(Dictionary<string, VanityIslandStoreItemView> cards, bool isLock, bool shouldShowComplete)
    {
        // The index counts from zero, so the stage at index 0 is titled "Stage 1".
        _titleText.SetLocalization("feature_vanity_shop_stage", "Stage {0}", _index + 1);
        // A completed stage normally starts with its tick. With shouldShowComplete it starts with
        // the reward still visible, because CompleteSection is to swap the two while the player
        // watches.
        await (!_currentData!.Completed.Value || shouldShowComplete ? _activeIdleScenario : _completedIdleScenario).ExecuteCommandsSafe();
        _isLocked = isLock;
        _itemsView = cards;
        // The cards are not awaited, so they all take their resting look together and the reward
        // is filled in without waiting for them.
        foreach (var item in _currentData.Items)
            _itemsView[item.Name].InitializeView(_isLocked).Forget();
        _rewardsHolder.SetRewards(
            _currentData.Reward,
            new TooltipAnalyticData("", _islandViewData.Id, _index) { ExtraAnalytics = _islandViewData.AnalyticParams });
    }

    /// <summary>
    /// Expects the active look, which InitializeView gives a completed stage only if
    /// shouldShowComplete was true.
    /// </summary>
    public Task CompleteSection() => _activeToCompleteScenario.ExecuteCommandsSafe();

    /// <summary>One after the other.</summary>
    public async Task UnlockItems(CancellationToken token)
    {
        foreach (var item in _currentData!.Items)
            await _itemsView[item.Name].UnlockItem(token);
    }
}
