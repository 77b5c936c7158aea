using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    /// <summary>The zoom with which the first hole takes a sixth of the screen's width.</summary>
    public const float FirstZoom = 9.93f;
    public const float StartZoomScreenMargin = 0.12f;

    /// <summary>
    /// The camera's distance at the start, which is also the one during play. If it moved back at the first touch, the hole would look smaller.
    /// </summary>
    internal const float StartZoomForIntroAnimation = FirstZoom * 1.05f;
    private const float LookSeconds = 0.6f;
    private const float IntroAnimationStartDelay = 0.1f, IntroAnimationDuration = 0.15f, TimeAddedEffectTextDelay = 0.5f;

    private bool _isIntroAnimationPlaying;

    private float _startZoomLevelDuration, _calculatedStartZoomLevel;

    public float StartZoomLevelDistance { get; private set; }
    public bool StartZoomLevelEnabled => _holeGameConfigService.GeneralLevelConfig?.StartLevelZoomEnabled == true;

    /// <summary>True if the level's file says from how far away the board is first seen.</summary>
    public bool StartZoomLevelJsonOverride { get; private set; }

    private bool OpensWithAll => StartZoomLevelEnabled && StartZoomLevelDistance != 0;

    /// <summary>Shows the hole from near by, as it is before play begins.</summary>
    public Task FocusPlayer(bool animate)
    {
        CameraFollow.UpdateZoom(StartZoomForIntroAnimation);
        _cameraTarget.EachFrame();
        if (animate)
            return CameraFollow.ReleaseLookAt(LookSeconds, Ease.Linear);
        CameraFollow.UpdateFollowInstantly();
        return Task.CompletedTask;
    }

    /// <summary>Shows the whole board before play begins, if the level opens in that way, or else the hole.</summary>
    public Task SetCameraPosition(bool animate)
    {
        var surface = _gameController.LevelView?.SurfaceView.ModularSurfaceView;
        if (!OpensWithAll || surface?.MainSurfaceItemCoordinates is not { Count: > 0 } cells)
            return FocusPlayer(animate);
        var camera = GameHost.Current.Part<BoardRenderer>().Camera.Upright;
        _calculatedStartZoomLevel = HoleGameCameraUtility.CalculateStartZoomLevel(camera, cells, StartZoomLevelDistance, CameraFollow.BaseZoom);
        var target = HoleGameCameraUtility.CalculateOptimalCameraTarget(
            camera, _levelState!.SpawnPosition, surface.GetSurfaceCenter(), CameraFollow.offset, _calculatedStartZoomLevel, StartZoomScreenMargin);
        CameraFollow.UpdateZoom(_calculatedStartZoomLevel);
        return CameraFollow.LookAtObject(target, animate ? LookSeconds : 0, Ease.Linear);
    }

    private void ChooseStartZoom()
    {
        StartZoomLevelJsonOverride = false;
        if (!StartZoomLevelEnabled)
            return;
        var (general, layout) = (_holeGameConfigService.GeneralLevelConfig!, _gameController.CurrentLevelLayout);
        StartZoomLevelJsonOverride = layout != null && layout.StartLevelZoomDistance != 0;
        (StartZoomLevelDistance, _startZoomLevelDuration) = StartZoomLevelJsonOverride
            ? (layout!.StartLevelZoomDistance, layout.StartLevelZoomDuration)
            : (general.StartLevelZoomDistance, general.StartLevelZoomDuration);
    }

    private async Task PlayIntroAnimation(HoleGameLevelState state)
    {
        _isIntroAnimationPlaying = true;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.LevelOpening, 0.4f, isLooping: false);
        FocusPlayer(animate: false).Forget();
        if (state.SuperBoosterActive && _superBoosterService.ShouldShowEntryAnimation())
        {
            _superBoosterEntryScenario.ExecuteSafe();
            _superBoosterService.MarkEntryAnimationAsPlayed();
        }
        var boosters = state.ActivePreBoosters ?? [];
        var hasLightning = boosters.Contains(PreBoosterKind.Lightning);
        if (hasLightning)
            await Wait.Seconds(IntroAnimationStartDelay, Token);
        _xpGauge.UpdateGauge(state.PlayerXp.Value);
        UpdateLevel(state.PlayerLevel.Value, animate: hasLightning, ignoreZoom: true);
        if (hasLightning)
            _lightningScenario.ExecuteSafe();
        if (boosters.Contains(PreBoosterKind.Hourglass))
        {
            _hourglassScenario.ExecuteSafe();
            SignalBus.Get<TimeAddedEffectFinishedSignal>().Invoke(TimeAddedEffectTextDelay);
        }
        if (boosters.Contains(PreBoosterKind.XpExtra))
            _xpExtraOnScenario.ExecuteSafe();
    }

    /// <summary>Moves the camera to where it is during play, as soon as the player first moves.</summary>
    private void OnTimeStarted(string reason)
    {
        if (!_isIntroAnimationPlaying || _levelState is not { } state)
            return;
        _isIntroAnimationPlaying = false;
        if (!OpensWithAll)
        {
            UpdateLevel(state.PlayerLevel.Value, animate: true, ignoreZoom: false);
            return;
        }
        var seconds = _startZoomLevelDuration * (IntroAnimationDuration + _calculatedStartZoomLevel / 100);
        UpdateLevel(state.PlayerLevel.Value, animate: true, seconds, ignoreZoom: false);
        CameraFollow.ReleaseLookAt(0, Ease.Linear).Forget();
        // A level's file may give the distance without a duration. Then no motion of the zoom does this.
        CameraFollow.SetIsAnimationPlayed(true);
    }
}
