/*
 * Ties the hole to a level, and turns the player's level into size, speed, light, pull and zoom.
 * StartLevel places the hole, loads the tables and attaches the handlers, then plays the intro or,
 * in recovery mode, replays the active powers. UnloadLevel takes the handlers off. Level changes
 * and the intro go through UpdateLevel, which sets the physical size at once and lets Grow and
 * Zoom move what is seen over time.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    private const float LevelUpAnimDuration = 0.6f, BaseSpeed = 1;
    private const float SpotLightIntensity = 0.05f, SpotLightRange = 9, LightIntensityDampingFactor = 0.5f, LightRangeDampingFactor = 0.5f;

    /// <summary>A growing hole reaches its new width after a quarter of the time, and is a little wider for a moment.</summary>
    private const float Overshoot = 3;

    private HoleGameLevelState? _levelState;
    private float[] _scaleUpMultiplier = [1], _lightIntensityMultiplier = [1], _lightRangeMultiplier = [1];
    private Movement? _growth;
    private int _sizeDecrease = 2;
    private bool _isMovementDetected, _isFeasting;

    public void StartLevel(HoleGameLevelState levelState)
    {
        _levelState = levelState;
        _isFeasting = false;
        _sizeDecrease = _powersItemsController.GetPowerValue("debuffItemSizeDecrease", _sizeDecrease);
        _contentRoot.Transform.Position = levelState.SpawnPosition;
        _innerColliderRigidbody.Transform.Position = levelState.SpawnPosition;
        _innerColliderRigidbody.Body.Position = levelState.SpawnPosition;
        var floor = _gameController.LevelView?.SurfaceView.ModularSurfaceView;
        _cameraTarget.Board = floor?.SurfaceBounds;
        _cameraTarget.Shores = floor?.GetGround() is { Count: > 0 } ground ? new Shores(ground) : null;
        _cameraTarget.Devotion = 0;
        ChooseStartZoom();
        _scaleUpMultiplier = _gameConfiguration.ScaleUpMultiplier;
        _lightIntensityMultiplier = ScaleTable.Damped(_scaleUpMultiplier, LightIntensityDampingFactor);
        _lightRangeMultiplier = ScaleTable.Damped(_scaleUpMultiplier, LightRangeDampingFactor);
        // The handler must have the state before the first UpdateLevel, because its OnSizeChanged
        // reads the super booster from it to set the gravity.
        _playerPropsPullHandler.OnLevelStarted(levelState);
        levelState.PlayerXp.ValueChanged += _xpGauge.UpdateGauge;
        _xpGauge.UpdateGauge(levelState.PlayerXp.Value);
        levelState.PlayerLevel.OnValueChanged += OnLevelChanged;
        // A fresh level is first shown at level 0, and the intro then goes to the player's level.
        // A recovered one has no intro, so it goes there at once.
        UpdateLevel(levelState.IsRecoveryMode ? levelState.PlayerLevel.Value : 0, animate: false, ignoreZoom: false);
        CameraFollow.SetIsAnimationPlayed(levelState.IsRecoveryMode);
        levelState.SizeIncreaseBoosterActive.OnValueChanged += OnSizeIncreaseChanged;
        levelState.MagnetBoosterActive.OnValueChanged += OnMagnetChanged;
        // Must come before the intro, which marks the entry animation as played, because
        // StartSuperBooster asks whether it is still to be shown.
        StartSuperBooster(levelState);
        Subscribe();
        if (!levelState.IsRecoveryMode)
        {
            PlayIntroAnimation(levelState).Forget();
            return;
        }
        ReplayPowers();
    }

    public void UnloadLevel()
    {
        // The state is cleared at the end, so a second call, such as OnDestroy after an unload,
        // stops here.
        if (_levelState is not { } state)
            return;
        _playerPropsPullHandler.OnLevelUnloaded();
        state.PlayerXp.ValueChanged -= _xpGauge.UpdateGauge;
        state.PlayerLevel.OnValueChanged -= OnLevelChanged;
        state.SizeIncreaseBoosterActive.OnValueChanged -= OnSizeIncreaseChanged;
        state.MagnetBoosterActive.OnValueChanged -= OnMagnetChanged;
        Unsubscribe();
        _levelState = null;
    }

    protected override void OnDestroy() => UnloadLevel();

    public void UpdateLevel(int levelValue, bool animate, bool ignoreZoom) => UpdateLevel(levelValue, animate, LevelUpAnimDuration, ignoreZoom);

    private void UpdateLevel(int levelValue, bool animate, float animationDuration, bool ignoreZoom)
    {
        // Levels count from 0. The text keeps the player's real level while the hole is shrunk:
        // level 5 with a decrease of 2 reads 6, but has the size, speed and zoom of level 3.
        _levelText.ShowSize(levelValue + 1);
        var isShrunk = _levelState?.ActivePowers.GetValueOrDefault(HoleGameItemPowerType.SizeDecrease)?.Value == true;
        // Stops at 0, so level 1 with a decrease of 2 doesn't ask the tables for level -1.
        var level = isShrunk ? Math.Max(levelValue - _sizeDecrease, 0) : levelValue;
        var mechanic = _holeGameConfigService.GetCurrentHoleLevelMechanicConfig(level);
        var scale = ScaleTable.GetScaleMultiplierGeneric(_scaleUpMultiplier, level);
        _shape.LightIntensity = SpotLightIntensity * ScaleTable.GetScaleMultiplierGeneric(_lightIntensityMultiplier, level);
        _shape.LightRange = SpotLightRange * ScaleTable.GetScaleMultiplierGeneric(_lightRangeMultiplier, level);
        // The physical parts never grow in height.
        _collidersHolder.Transform.LocalScale = _innerCollider.Scale = new Vector3(scale, 1, scale);
        // The opening has its full new radius at once, even while Grow is still widening the
        // visible hole.
        _opening.Radius = BaseHoleRadius * scale;
        PlayerTouchMovement.SetSpeed((mechanic?.Speed ?? 1) * BaseSpeed);
        // Comes after the colliders have their new scale, because the handler works out its reach
        // from the scale of its object.
        _playerPropsPullHandler.OnSizeChanged(HoleRadius, level);
        PlayerTouchMovement.OnSizeChanged();
        Grow(scale, animate ? animationDuration : 0);
        // Don't change the zoom after the last goal, because the camera is already moving to the hole.
        if (!ignoreZoom && !_isFeasting)
            Zoom(mechanic?.Zoom ?? 1, animate ? animationDuration : 0);
    }

    private void Grow(float scale, float seconds)
    {
        // Two movements of the same scale would work against each other, so the old one ends
        // first.
        _growth?.Kill();
        if (seconds > 0)
            _growth = _visualHolder.Transform.ScaleTo(scale, seconds).Ease(Ease.OutBack, Overshoot);
        else
            _visualHolder.Transform.LocalScale = new Vector3(scale);
    }

    private void Zoom(float zoom, float seconds)
    {
        // Listeners get the zoom as a factor, while the camera gets a distance: 1.2 means 1.2
        // times BaseZoom.
        SignalBus.Get<HoleGameZoomChangedSignal>().Invoke(zoom);
        var distance = zoom * CameraFollow.BaseZoom;
        if (seconds > 0)
            CameraFollow.UpdateZoomTween(CameraFollow.Zoom, distance, seconds, 0, Ease.OutQuad).Forget();
        else
            CameraFollow.UpdateZoom(distance);
    }

    private void OnLevelChanged(int newLevel)
    {
        _levelUpScenario.ExecuteSafe();
        // Until the player has moved, a new level changes the hole but not the camera's distance.
        // OnTimeStarted applies the zoom of the current level when play begins.
        UpdateLevel(newLevel, animate: true, ignoreZoom: !_isMovementDetected);
    }

    private void StartSuperBooster(HoleGameLevelState levelState)
    {
        if (!levelState.SuperBoosterActive || _superBoosterService is not { } booster)
        {
            _superBoosterDeactivatedScenario.ExecuteSafe();
            return;
        }
        // In the remaining case PlayIntroAnimation runs the entry scenario, which shows the trail
        // too.
        if (levelState.IsRecoveryMode || !booster.ShouldShowEntryAnimation())
            _superBoosterActivatedScenario.ExecuteSafe();
        PlayerTouchMovement.SetSuperBoosterSpeedMultiplier(booster.SuperBoosterSpeederConfigData?.SpeedMultiplier ?? 1);
    }

    private void ReplayPowers()
    {
        // Loops over a copy of the keys, so starting a power may change the collection without
        // breaking the loop.
        foreach (var power in _powersItemsController.GetActivePowers.Keys.ToArray() ?? [])
            OnPowerStarted(power);
    }
}
