/*
 * Shows a card for each goal and updates it once the picture of the swallowed thing has landed.
 * LoadLevel rebuilds the cards from the current layout and the counts in the level state. After
 * that, each goal signal starts its own PlayCollectItemAnimation, which flies a picture if the
 * throttle allows it and then hands the number to the card. These runs overlap and may finish out
 * of order, so the cards themselves turn down late numbers. When the goals are reached, TickAll
 * completes the cards without waiting for the single flights.
 */
using Core.ObjectPool;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Collections;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Notes;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The row of goals. What is swallowed for one of them flies there before it counts.</summary>
public sealed class HoleGameGoalHolderView : GameView
{
    /// <summary>
    /// A started flight counts towards the throttle for ThrottleSeconds, which is longer than the
    /// flight itself.
    /// </summary>
    private const float ThrottleSeconds = 0.5f, Width = 1075, WidestCard = 350, Gap = 12;

    /// <summary>With more cards than this, a goal that comes in many colours is shown in one: three things would be too small.</summary>
    private const int MostBunches = 4;

    /// <summary>
    /// Cards by goal id. A goal that InOrder filters out has no entry, so lookups must allow for a
    /// miss.
    /// </summary>
    private readonly Dictionary<string, HoleGameGoalItemView> _goalItems = [];
    private readonly SceneObject _goalItemsContainer, _flyingItemsContainer;
    private ItemCounterTimeBased _flyingItemsCounter = new(128);
    private IHoleGameConfiguration _configuration = null!;
    private IObjectPool _objectPool = null!;
    private IHoleGameController _holeGameController = null!;
    private IHoleGameLevelTutorialFlowController _tutorialFlowController = null!;
    private ILogger _logger = null!;
    private bool _isBonusLevel;

    /// <param name="flyingItemsContainer">The start of the flying pictures. Must be in front of everything on their way.</param>
    public HoleGameGoalHolderView(SceneObject flyingItemsContainer)
    {
        _flyingItemsContainer = flyingItemsContainer;
        Group(Width, HoleGameGoalItemView.Height, _goalItemsContainer = Row(Gap)).With(this);
    }

    /// <summary>
    /// Fills the fields that start as null. LoadLevel and the signal handlers use them unchecked,
    /// so this has to run before the first signal.
    /// </summary>
    [Inject]
    public void Construct(
        IHoleGameConfiguration configuration, IObjectPool objectPool, IHoleGameController holeGameController,
        IHoleGameLevelTutorialFlowController tutorialFlowController, ILogger logger) =>
        (_configuration, _objectPool, _holeGameController, _tutorialFlowController, _logger) =
        (configuration, objectPool, holeGameController, tutorialFlowController, logger);

    /// <summary>
    /// The old cards go first, since adding an id that is still in the dictionary would throw.
    /// Without goals the row stays empty and an error is logged.
    /// </summary>
    public void LoadLevel(HoleGameLevelState state)
    {
        ClearGoals();
        // A fresh counter, so that flights of the previous level don't throttle the first ones of
        // this level.
        _flyingItemsCounter = new ItemCounterTimeBased(128);
        // Must be set before InOrder and the picture lookups below, which depend on it.
        _isBonusLevel = state.IsBonusLevel;
        var layout = _holeGameController.CurrentLevelLayout;
        if (layout is not { Goals.Count: > 0 })
        {
            _logger.Error($"No goals defined for level {layout?.LevelId}", "coregame");
            return;
        }
        string[] goals = [.. InOrder(layout)];
        // Shares the row among the cards, with a gap between neighbours. Four cards get 1087 / 4 -
        // 12 = 259.75 each, and with three gaps they fill 1075 exactly. Three would get 350.33 and
        // are held to 350.
        var cardWidth = MathF.Min(WidestCard, (Width + Gap) / goals.Length - Gap);
        foreach (var id in goals)
        {
            var picture = goals.Length > MostBunches ? SinglePicture(id) : GetItemThumbnail(id);
            var view = new HoleGameGoalItemView(_isBonusLevel ? Gold : Sky, cardWidth);
            _goalItemsContainer.Add(view);
            // The card keeps the state's own property and reads the final number from it in a
            // bonus level. Where the state has no count, a new property with 0 makes a normal card
            // start as reached.
            view.Initialize(id, state.Goals?.GetValueOrDefault(id) ?? new BindableProperty<int>(), picture, _isBonusLevel);
            _goalItems.Add(id, view);
        }
    }

    public void ClearGoals()
    {
        foreach (var view in _goalItems.Values)
            view.SceneObject.Destroy();
        _goalItems.Clear();
    }

    protected override void OnEnable()
    {
        Listen<HoleGameLevelStartedSignal>(LoadLevel);
        Listen<HoleGameGoalAdvancedSignal>(OnGoalAdvanced);
        Listen<HoleGameGoalsReachedSignal>(TickAll);
    }

    /// <summary>Ticks all goals when the last pictures have arrived: from then on the win is cheered.</summary>
    private void TickAll(float secondsUntilWinScreen)
    {
        // A normal win passes 1 second, so the ticks wait the 0.32 seconds of a flight. A win
        // after a revive passes 0: the ticks come without delay and HoleGameAllGoalsShownSignal
        // isn't sent.
        var ticks = Move.Sequence().AppendInterval(MathF.Min(secondsUntilWinScreen, HoleGameGoalFlyingItem.Seconds)).AppendCall(Tick).For(this);
        if (secondsUntilWinScreen > 0)
            ticks.AppendCall(SignalBus.Get<HoleGameAllGoalsShownSignal>().Invoke);
    }

    private void Tick()
    {
        // Normal cards that already show 0 ignore this call, so their scenario and sound don't
        // play twice. Pictures still on their way then change nothing either.
        foreach (var view in _goalItems.Values)
        {
            if (_isBonusLevel)
                view.OnAllCollected();
            else
                view.OnGoalChanged(0, playAnimation: false, useFtueAnimation: false);
        }
    }

    /// <summary>Begins with things that a small hole can swallow. For the same size, the rarer one comes first.</summary>
    private IEnumerable<string> InOrder(HoleGameLevelLayout layout) => layout.Goals.Distinct()
        .Where(id => layout.UsedItems.Contains(id) || _isBonusLevel && _configuration.TryGetGroupGoalSpriteById(id, out _))
        .OrderBy(id => _isBonusLevel ? int.MaxValue : _configuration.GetConfig(id)?.MinHoleSize ?? int.MaxValue)
        .ThenBy(id => layout.Elements.Count(element => element.ItemId == id));

    /// <summary>
    /// Null if the item has no configuration; a group picture takes precedence in bonus levels.
    /// </summary>
    private Sprite? GetItemThumbnail(string itemId) =>
        _isBonusLevel && _configuration.TryGetGroupGoalSpriteById(itemId, out var group) ? group : _configuration.GetConfig(itemId)?.Thumbnail;

    private Sprite? SinglePicture(string itemId) =>
        (_isBonusLevel ? null : _configuration.GetConfig(itemId)?.Single) ?? GetItemThumbnail(itemId);

    /// <summary>
    /// Not awaited, so the sender of the signal goes on at once and several pictures can be on
    /// their way together.
    /// </summary>
    private void OnGoalAdvanced(string itemId, int value) => PlayCollectItemAnimation(itemId, value).Forget();

    private async Task PlayCollectItemAnimation(string itemId, int value)
    {
        // A throttled item skips the flight but still counts, and so can overtake earlier ones: if
        // 5 is flying and 4 is not, the card shows 4 first and ignores the 5 when it lands.
        var isFlying = HoleGameNotificationVisualsUtility.ShouldSpawnAndCleanup(_flyingItemsCounter, ThrottleSeconds);
        if (isFlying)
            await PlayFlyAnimation(itemId);
        // Checked after the flight, during which this view may have been destroyed or its cards
        // cleared.
        if (!this.Alive() || !_goalItems.TryGetValue(itemId, out var view))
            return;
        // Bonus cards accept only larger numbers, normal cards only smaller ones.
        if (_isBonusLevel)
            view.OnGoalIncrease(value, isFlying);
        else
            view.OnGoalChanged(value, isFlying, _tutorialFlowController.ShouldShowGoalFtue);
    }

    private Task PlayFlyAnimation(string itemId) => _goalItems.TryGetValue(itemId, out var view)
        ? _objectPool.FlyGoalItem(_flyingItemsContainer, SinglePicture(itemId), view.Picture)
        : Task.CompletedTask;
}
