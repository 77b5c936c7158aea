using System.Globalization;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Collections;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Notes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Puts into words what the hole gains: experience, a new size, coins. It also says why a thing doesn't fall in.</summary>
public sealed class HoleGameNotificationDisplayer : GameView, IEachFrame
{
    internal const string LevelUpKey = "hole_game_level_up", GainKey = "hole_game_xp_gained", CoinsKey = "hole_game_coins_collected";
    private const float ShownSeconds = 0.5f, StuckSeconds = 0.35f;

    /// <summary>A hole that is free for less than this still counts as stuck, which happens among things that lie close together.</summary>
    private const float BriefSeconds = 0.2f;

    /// <summary>
    /// How fast the time in which the hole was covered is forgotten. It is slow, since skittles fall over and free the hole at once: a player who
    /// knocks down one after another is stuck, too.
    /// </summary>
    private const float Forgetting = 0.1f;

    /// <summary>
    /// The lock comes this much earlier than other notes after a new size, as soon as that has gone. By then, the hole may already
    /// have pushed away the thing that doesn't fit.
    /// </summary>
    private const float LockIsEarlier = 0.65f;

    private readonly SceneObject _spawnAnchor;
    private readonly ItemCounterTimeBased _activeNotifications = new(128);
    private IHoleGameLevelTutorialFlowController _tutorialFlowController = null!;
    private IHoleGameController _game = null!;
    private IHoleGameConfiguration _configuration = null!;
    private readonly CoverLock _lock = new();

    private double _lastCovered = double.MinValue, _sizeIsRead = double.MinValue;
    private float _stuck;
    private int? _barred;

    /// <param name="spawnAnchor">The place from which the words come.</param>
    public HoleGameNotificationDisplayer(SceneObject spawnAnchor)
    {
        _spawnAnchor = spawnAnchor;
        Group(0, 0, _lock.SceneObject).With(this);
    }

    /// <summary>The font sizes for a gain of 0 and for one of _xpGainExperienceDivision; larger gains have larger letters.</summary>
    public int _xpGainFontSize { get; set; } = 66;
    public int _xpGainTargetFontSize { get; set; } = 67;
    public int _xpGainExperienceDivision { get; set; } = 100;
    public int _levelUpFontSize { get; set; } = 58;
    public Vector3 _xpGainOffset { get; set; } = new(0, 0.22f, 0);
    public Vector3 _levelUpOffset { get; set; } = new(0, 0.4f, 0);
    public ScenarioBase? _xpGainedScenario { get; init; }
    public ScenarioBase? _xpExtraGainedScenario { get; init; }

    [Inject]
    public void Construct(
        IHoleGameLevelTutorialFlowController tutorialFlowController, IHoleGameController game, IHoleGameConfiguration configuration) =>
        (_tutorialFlowController, _game, _configuration) = (tutorialFlowController, game, configuration);

    protected override void OnWake()
    {
        Listen<HoleGamePlayerXpAddedSignal>(OnXpAdded);
        Listen<HoleGamePlayerLevelUpSignal>(OnLeveledUp);
        Listen<HoleGameBoosterActivationStateUpdateSignal>(OnSizeIncreaseBoosterActivated, BoosterType.SizeIncrease);
        Listen<HoleGameInLevelRewardConsumedSignal>(OnRewardConsumed);
    }

    private void OnXpAdded(HoleGamePlayerXpAddedPayload payload)
    {
        if (!HoleGameNotificationVisualsUtility.ShouldSpawnAndCleanup(_activeNotifications, ShownSeconds))
            return;
        (payload.IsBonus ? _xpExtraGainedScenario : _xpGainedScenario).ExecuteSafe();
        Show(GainKey, "+{0}", payload.XP, FontSizeFor(payload.XP), _xpGainOffset, GetAnimationVariant(payload));
    }

    private void OnLeveledUp(int newLevel)
    {
        _lock.Forget();
        _sizeIsRead = GameHost.Current.Clock.Now + SizeNoteView.QuietSeconds;
        Show(LevelUpKey, "New Size {0}", newLevel + 1, _levelUpFontSize, _levelUpOffset,
            _tutorialFlowController.ShouldShowSizeIncreaseFtue ? "FtueLevelUpFlyingNotificationItem" : "LevelUpFlyingNotificationItem");
    }

    private void OnSizeIncreaseBoosterActivated(HoleGameBoosterActivationStateUpdateData data)
    {
        if (!data.IsActive)
            return;
        _sizeIsRead = GameHost.Current.Clock.Now + SizeNoteView.QuietSeconds;
        Show("hole_game_size_increase", "", number: null, _levelUpFontSize, _levelUpOffset, "SizeIncreaseFlyingItem");
    }

    private void OnRewardConsumed(HoleGameInLevelRewardConsumedPayload payload)
    {
        if (payload.coinsAmount < 1)
            return;
        _xpExtraGainedScenario.ExecuteSafe();
        Show(CoinsKey, "+{0}", payload.coinsAmount, FontSizeFor(payload.coinsAmount), _xpGainOffset, "CoinFlyingItem");
    }

    public void EachFrame()
    {
        var (now, hole) = (GameHost.Current.Clock.Now, _game.LevelView?.PlayerView);
        var cover = hole?.FindCover(_lock.ItemIndex);
        if (cover != null)
            _lastCovered = now;
        _stuck = Math.Clamp(_stuck + GameHost.Current.Clock.Delta * (now - _lastCovered < BriefSeconds ? 1 : -Forgetting), 0, StuckSeconds);
        // Never show a new size beside the one that a thing needs: players couldn't tell which is which.
        var size = now >= _sizeIsRead - LockIsEarlier && _stuck >= StuckSeconds && !IsBombNear(cover) ? SizeToWaitFor(cover) : null;
        _lock.Point(size, cover, hole);
        Bar(_lock.ItemIndex);
        _spawnAnchor.Get<OverHole>()?.ShowsSize = _lock.ItemIndex != null;
    }

    /// <summary>Shows which thing the lock is about.</summary>
    private void Bar(int? item)
    {
        if (item == _barred || _game.LevelView?.ItemsView is not { } items)
            return;
        if (_barred is { } before)
            items.GetSpawnedItem(before)?.Bar(false);
        if (item is { } now)
            items.GetSpawnedItem(now)?.Bar(true);
        _barred = item;
    }

    /// <summary>
    /// Returns the size that the hole needs, as its sign counts, or 0 if growing doesn't help, because a potion has shrunk the hole.
    /// </summary>
    private int? SizeToWaitFor(HoleCover? cover)
    {
        if (_game.CurrentLevelState is not { } level || cover is not { Size: var size })
            return null;
        var isShrunk = level.ActivePowers.GetValueOrDefault(HoleGameItemPowerType.SizeDecrease)?.Value == true;
        return size > level.PlayerLevel.Value ? size + 1 : isShrunk ? 0 : null;
    }

    /// <summary>True if there is a bomb near. A lock there would invite the player to come back, and could cover the bomb.</summary>
    private bool IsBombNear(HoleCover? cover) =>
        _game.IsBombNear(_configuration) || _game.IsBombNear(_configuration, cover?.Box.Center);

    private static string GetAnimationVariant(HoleGamePlayerXpAddedPayload payload) =>
        payload.IsBonus ? "BonusExperienceFlyingItem" : payload.itemId == "Crystal" ? "CrystalCollectedFlyingItem" : "ExperienceFlyingItem";

    private float FontSizeFor(int amount) => (float)amount / _xpGainExperienceDivision * (_xpGainTargetFontSize - _xpGainFontSize) + _xpGainFontSize;

    private void Show(string key, string text, int? number, float fontSize, Vector3 offset, string variant)
    {
        var place = _spawnAnchor.Transform.Position + offset;
        SignalBus.Get<HoleGameDisplayFlyingNotificationSignal>().Invoke(
            new(key, text, number?.ToString(CultureInfo.InvariantCulture) ?? "", fontSize, place, variant));
    }
}
