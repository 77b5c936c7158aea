using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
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
    private const float StartZoomForIntroAnimation = FirstZoom * 1.05f;
    private const float LookSeconds = 0.6f, NearSeconds = 0.45f;

    /// <summary>If the player touches the board during the intro, the rest of the camera's way takes this share of its usual time.</summary>
    private const float ShareOnceTouched = 0.5f;

    /// <summary>How long the whole board is shown at rest once nothing covers it. It can also be seen on the camera's way to the hole.</summary>
    private const float SecondsForAll = 0.15f;

    /// <summary>The same for a bonus level, where the player sees coins rain on the whole board.</summary>
    private const float SecondsForRain = 2.2f;

    /// <summary>What the goals, the clock and the boosters cover.</summary>
    private static readonly (float Sides, float Top, float Bottom) Covered = (
        0.03f, HoleGameGoalBlockerViewsHandler.Covered, HoleGameGoalBlockerViewsHandler.Covered);
    private const float IntroAnimationStartDelay = 0.1f, IntroAnimationDuration = 0.15f, TimeAddedEffectTextDelay = 0.5f;

    /// <summary>The pause for each booster with which the level begins.</summary>
    private const float BoosterSeconds = 0.35f;

    private bool _isIntroAnimationPlaying;

    /// <summary>True while the whole board is seen before play begins, and the hole is small.</summary>
    private bool _showsAll;
    private float _startZoomLevelDuration, _calculatedStartZoomLevel;
    private Task _lastShow = Task.CompletedTask;

    public float StartZoomLevelDistance { get; private set; }
    public bool StartZoomLevelEnabled => _holeGameConfigService.GeneralLevelConfig?.StartLevelZoomEnabled == true;

    /// <summary>True if the level's file says from how far away the board is first seen.</summary>
    public bool StartZoomLevelJsonOverride { get; private set; }

    private static bool IsTouched => GameHost.Current.Part<TouchInput>().IsTouched;
    private bool OpensWithAll => StartZoomLevelEnabled && StartZoomLevelDistance != 0;

    /// <summary>How far away the camera is when play begins on such a board.</summary>
    public static float StartZoomOn(Bounds board) => KeepNear(StartZoomForIntroAnimation, board);

    public Task FocusPlayer(bool animate)
    {
        _showsAll = _playerPropsPullHandler.IsAsleep = false;
        CameraFollow.UpdateZoom(KeepNear(StartZoomForIntroAnimation, _cameraTarget.Board));
        _cameraTarget.EachFrame();
        if (animate)
            return CameraFollow.ReleaseLookAt(LookSeconds, Ease.Linear);
        CameraFollow.UpdateFollowInstantly();
        return Task.CompletedTask;
    }

    /// <summary>Shows the whole board before play begins, if the level opens in that way, or else the hole.</summary>
    public Task SetCameraPosition(bool animate)
    {
        var surface = _gameController?.LevelView?.SurfaceView.ModularSurfaceView;
        if (!OpensWithAll || surface?.MainSurfaceItemCoordinates is not { Count: > 0 } cells)
            return FocusPlayer(animate);
        var camera = GameHost.Current.Part<BoardRenderer>().Camera;
        var (farthest, target) = HoleGameCameraUtility.CalculateViewOfAll(camera, surface.SurfaceBounds, CameraFollow.offset, Covered);
        _calculatedStartZoomLevel = MathF.Min(
            HoleGameCameraUtility.CalculateStartZoomLevel(camera.Upright, cells, StartZoomLevelDistance, CameraFollow.BaseZoom), farthest);
        if (_calculatedStartZoomLevel < farthest)
        {
            target = HoleGameCameraUtility.CalculateOptimalCameraTarget(
                camera.Upright, _levelState!.SpawnPosition, surface.GetSurfaceCenter(),
                CameraFollow.offset, _calculatedStartZoomLevel, StartZoomScreenMargin);
        }
        _showsAll = _playerPropsPullHandler.IsAsleep = true;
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
        if (OpensWithAll)
            GoToHoleUnasked().Forget();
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
        if (boosters.Count > 0)
            await ShowAtHole(() => ShowBoosters(boosters));
    }

    private async Task ShowBoosters(IReadOnlyCollection<PreBoosterKind> boosters)
    {
        foreach (var (kind, effect) in new[]
        {
            (PreBoosterKind.Lightning, _lightningScenario),
            (PreBoosterKind.Hourglass, _hourglassScenario),
            (PreBoosterKind.XpExtra, _xpExtraOnScenario),
        })
        {
            if (!boosters.Contains(kind))
                continue;
            effect.ExecuteSafe();
            if (kind == PreBoosterKind.Hourglass)
                SignalBus.Get<TimeAddedEffectFinishedSignal>().Invoke(TimeAddedEffectTextDelay);
            await Wait.Seconds(BoosterSeconds, Token);
        }
    }

    /// <summary>Moves the camera to where it is during play, as soon as the player first moves.</summary>
    private void OnTimeStarted(string reason)
    {
        if (!_isIntroAnimationPlaying || _levelState is not { } state)
            return;
        _isIntroAnimationPlaying = _playerPropsPullHandler.IsAsleep = false;
        if (!OpensWithAll)
        {
            UpdateLevel(state.PlayerLevel.Value, animate: true, ignoreZoom: false);
            return;
        }
        GoToHole(state);
    }

    private void GoToHole(HoleGameLevelState state)
    {
        var seconds = _startZoomLevelDuration * (IntroAnimationDuration + _calculatedStartZoomLevel / 100) * (IsTouched ? ShareOnceTouched : 1);
        ComeNear().Forget();
        UpdateLevel(state.PlayerLevel.Value, animate: true, seconds, ignoreZoom: false);
        CameraFollow.LetGo();
    }

    public Task ShowAtHole(Func<Task> show) => _lastShow = ShowAfter(_lastShow, show);

    private async Task ShowAfter(Task before, Func<Task> show)
    {
        await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        await ComeDown();
        await show();
    }

    /// <summary>
    /// Waits until the camera is at the hole, since nobody would see anything there from far above. It comes down by itself, or after a lesson.
    /// </summary>
    private Task ComeDown() => Wait.Until(() => !_showsAll && CameraFollow.IsThere, Token);

    /// <summary>Wakes the hole when the camera has gone most of its way.</summary>
    private async Task ComeNear()
    {
        await Wait.Seconds(NearSeconds, Token);
        _showsAll = _playerPropsPullHandler.IsAsleep = false;
    }

    private async Task GoToHoleUnasked()
    {
        for (var left = _levelState?.IsBonusLevel == true ? SecondsForRain : SecondsForAll; left > 0;)
        {
            await Wait.NextFrame(Token);
            left = _coverDetector?.IsBlocked() == true
                ? MathF.Max(left, SecondsForAll) : IsTouched && _inputLockCounter == 0 ? 0 : left - GameHost.Current.Clock.Delta;
        }
        // A lesson may have led the camera there.
        if (_isIntroAnimationPlaying && _showsAll && _levelState is { } state)
            GoToHole(state);
    }
}
