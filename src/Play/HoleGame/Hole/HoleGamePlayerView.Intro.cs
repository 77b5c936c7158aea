using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    /// <summary>With it the first hole takes a sixth of the screen's width.</summary>
    public const float FirstZoom = 9.93f;
    public const float StartZoomScreenMargin = 0.12f;

    /// <summary>As far away as it stays during play: going back at the first touch would make the hole look smaller.</summary>
    private const float StartZoomForIntroAnimation = FirstZoom * 1.2f;
    private const float LookSeconds = 0.6f;
    private const float IntroAnimationStartDelay = 0.1f, IntroAnimationDuration = 1, TimeAddedEffectTextDelay = 0.5f;

    private bool _isIntroAnimationPlaying;
    private float _startZoomLevelDuration, _calculatedStartZoomLevel;

    public float StartZoomLevelDistance { get; private set; }
    public bool StartZoomLevelEnabled => _holeGameConfigService.GeneralLevelConfig?.StartLevelZoomEnabled == true;

    /// <summary>The level itself says from how far away it is first seen.</summary>
    public bool StartZoomLevelJsonOverride { get; private set; }

    public Task FocusPlayer(bool animate)
    {
        CameraFollow.UpdateZoom(KeepNear(StartZoomForIntroAnimation));
        _cameraTarget.EachFrame();
        if (animate)
            return CameraFollow.ReleaseLookAt(LookSeconds, Ease.Linear);
        CameraFollow.UpdateFollowInstantly();
        return Task.CompletedTask;
    }

    /// <summary>Shows the whole board before play begins, or else the hole.</summary>
    public Task SetCameraPosition(bool animate)
    {
        var surface = _gameController?.LevelView?.SurfaceView.ModularSurfaceView;
        if (!StartZoomLevelEnabled || StartZoomLevelDistance == 0 || surface?.MainSurfaceItemCoordinates is not { Count: > 0 } cells)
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
        var (general, layout) = (_holeGameConfigService.GeneralLevelConfig!, _gameController?.CurrentLevelLayout);
        StartZoomLevelJsonOverride = layout != null && layout.StartLevelZoomDistance != 0;
        (StartZoomLevelDistance, _startZoomLevelDuration) = StartZoomLevelJsonOverride
            ? (layout!.StartLevelZoomDistance, layout.StartLevelZoomDuration)
            : (general.StartLevelZoomDistance, general.StartLevelZoomDuration);
    }

    private async Task PlayIntroAnimation(HoleGameLevelState state)
    {
        _isIntroAnimationPlaying = true;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.LevelOpening, 0.4f, isLooping: false);
        SetCameraPosition(animate: false).Forget();
        if (state.SuperBoosterActive && _superBoosterService?.ShouldShowEntryAnimation() == true)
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

    /// <summary>With the first movement the camera goes to where it is during play.</summary>
    private void OnTimeStarted(string reason)
    {
        if (!_isIntroAnimationPlaying || _levelState is not { } state)
            return;
        _isIntroAnimationPlaying = false;
        if (!StartZoomLevelEnabled || StartZoomLevelDistance == 0)
        {
            UpdateLevel(state.PlayerLevel.Value, animate: true, ignoreZoom: false);
            return;
        }
        var seconds = _startZoomLevelDuration * (IntroAnimationDuration + _calculatedStartZoomLevel / 100);
        UpdateLevel(state.PlayerLevel.Value, animate: true, seconds, ignoreZoom: false);
        CameraFollow.ReleaseLookAt(0, Ease.Linear).Forget();
    }
}
