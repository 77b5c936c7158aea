/*
 * Shows a progress bar for each side goal and moves it on when the picture of a collected item has
 * landed. LevelStarted replaces the bars with those for the ids the side goal manager names.
 * Signals for special items and for rewards on the board both lead to PlayCollectItemAnimation,
 * which creates a missing bar, flies the picture and then shows the new amount. An id without a
 * matching template or without data in the manager gets no bar, and its signals show nothing.
 */
using Core.ObjectPool;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Creates the bars of all side goals whose ids begin with the prefix.</summary>
public sealed record SideGoalItemView(string Prefix, Func<HoleGameGoalProgressItemView> Template);

/// <summary>The bars of side goals. A side goal that the level didn't announce gets its bar with the first item that counts for it.</summary>
public sealed class HoleGameSideGoalsHolderView : GameView
{
    private readonly Dictionary<string, HoleGameGoalProgressItemView> _goalItems = [];
    private readonly SceneObject _goalItemsContainer, _flyingItemsContainer;
    /// <summary>
    /// The first matching prefix wins, so a longer prefix would have to stand before a shorter one
    /// it begins with. Case matters: "coin_5" gets the coin bar, "Coin_5" none. Each entry is a
    /// factory because bars are destroyed with their level.
    /// </summary>
    private readonly List<SideGoalItemView> _templateMap =
    [
        new(HoleGameSpecialItemController.GoldenTile, static () => new("trophy")),
        new("coin", static () => new("coin")),
        new("pack", static () => new("cards")),
    ];
    private IHoleGameConfiguration _configuration = null!;
    private IObjectPool _objectPool = null!;
    private IHoleGameSideGoalManager _sideGoalManager = null!;
    private HoleGameLevelState? _levelState;

    /// <param name="flyingItemsContainer">Where pictures set out.</param>
    public HoleGameSideGoalsHolderView(SceneObject flyingItemsContainer)
    {
        _flyingItemsContainer = flyingItemsContainer;
        _goalItemsContainer = Row(8).With(this);
    }

    [Inject]
    public void Construct(IHoleGameConfiguration configuration, IObjectPool objectPool, IHoleGameSideGoalManager sideGoalManager) =>
        (_configuration, _objectPool, _sideGoalManager) = (configuration, objectPool, sideGoalManager);

    /// <summary>
    /// Clearing comes first, because CreateGoalHolder adds to the dictionary and an id still in it
    /// would throw.
    /// </summary>
    public void LevelStarted(HoleGameLevelState levelState)
    {
        _levelState = levelState;
        ClearItems();
        InitializeGoals();
    }

    public void UnloadLevel() => ClearItems();

    protected override void OnEnable()
    {
        Listen<HoleGameSpecialItemAdvancedSignal>(OnSpecialItemAdvanced);
        Listen<HoleGameInLevelRewardConsumedSignal>(OnInLevelRewardConsumed);
        Listen<HoleGameLevelStartedSignal>(LevelStarted);
        Listen<HoleGameLevelUnloadSignal>(UnloadLevel);
    }

    private void InitializeGoals()
    {
        // These bars start with what has been collected so far.
        foreach (var id in _sideGoalManager.SpecialItemsGoalsIds)
            CreateGoalHolder(id, startWithZero: false);
    }

    private void ClearItems()
    {
        foreach (var bar in _goalItems.Values)
            bar.SceneObject.Destroy();
        _goalItems.Clear();
    }

    private void CreateGoalHolder(string id, bool startWithZero)
    {
        // Both lookups come before the bar is built, so a refused id leaves no empty bar in the
        // row.
        if (_templateMap.Find(entry => id.StartsWith(entry.Prefix, StringComparison.Ordinal)) is not { } look
            || _sideGoalManager.GetSpecialItemData(id) is not { } data)
            return;
        var bar = look.Template();
        _goalItemsContainer.Add(bar);
        // A bar created by its first item starts at 0, so that the item is seen to count: with a
        // goal of 10 it shows 0, and 1 once the picture has landed.
        bar.Initialize(data.Goal, startWithZero ? 0 : data.CollectedAmount, GetThumbnail(id));
        _goalItems.Add(id, bar);
    }

    /// <summary>
    /// On null the bar keeps the icon of its template.
    /// </summary>
    private Sprite? GetThumbnail(string id) => _configuration.IsItemExist(id) ? _configuration.GetConfig(id)?.Thumbnail : null;

    private void OnSpecialItemAdvanced(string itemId, HoleGameSpecialItemData data) => PlayCollectItemAnimation(itemId, itemId, data).Forget();

    private void OnInLevelRewardConsumed(HoleGameInLevelRewardConsumedPayload payload)
    {
        // In a bonus level these rewards are the main goals and are shown in the goal row instead.
        // Rewards without a group, or before any level has started, are skipped too.
        if (!string.IsNullOrEmpty(payload.goalGroupId) && _levelState is { IsBonusLevel: false })
            PlayCollectItemAnimation(payload.goalGroupId, payload.itemId, payload.itemData).Forget();
    }

    private async Task PlayCollectItemAnimation(string goalId, string itemId, HoleGameSpecialItemData data)
    {
        if (!_goalItems.ContainsKey(goalId))
        {
            CreateGoalHolder(goalId, startWithZero: true);
            // The new bar has no place until the next layout, so pictures couldn't fly to it.
            await Wait.EndOfFrame();
        }
        // Still fails if CreateGoalHolder refused the id or the bars were cleared meanwhile; then
        // no picture flies.
        if (_goalItems.TryGetValue(goalId, out var bar))
            await _objectPool.FlyGoalItem(_flyingItemsContainer, GetThumbnail(itemId), bar.Landing);
        // Looked up again, since the level may have been unloaded during the flight and the bar
        // destroyed.
        if (this.Alive() && _goalItems.TryGetValue(goalId, out bar))
            bar.OnItemCollected(data.CollectedAmount);
    }
}
