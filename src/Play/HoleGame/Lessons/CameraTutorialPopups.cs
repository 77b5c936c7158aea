/*
 * Points the level's camera at what a lesson explains. SetTutorialData must come before Arrive,
 * which reads the view data stored there. The surface popup leaves the camera at its target,
 * whereas the super booster popup releases it in Depart. Both reach the camera through the Camera
 * extension and skip the movement if it gives null.
 */
using Core.Signal;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine.Motion;
using Nelvora.Game.Analytics.Errors;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Quillfen.Nelvora.Tutorial;

namespace NewBoardEngine.Blockers;

/// <summary>Moves the camera to the thing that the lesson explains. The next lesson moves it on from there.</summary>
public sealed class SurfaceBlockerTutorialPopup(string words, string? sign = null, float height = BlockerTutorialPopup.ThingSize)
    : BlockerTutorialPopup(words, sign: sign, height: height)
{
    /// <summary>The pause after the camera's way: players first see where they are, and then the board darkens around the thing.</summary>
    private const float RestSeconds = 0.2f;

    private SurfaceBlockerTutorialViewData? _surfaceViewData;
    private IHoleGameController _holeGameController = null!;

    /// <summary>Seconds on the way there.</summary>
    public float FollowingObjectDuration { get; init; } = 1;

    [Inject]
    public void Receive(IHoleGameController holeGameController) => _holeGameController = holeGameController;

    /// <summary>
    /// View data of another type becomes null here without an error; GoThere logs it on arrival.
    /// </summary>
    public override void SetTutorialData(IBlockerTutorialViewData viewData) => _surfaceViewData = viewData as SurfaceBlockerTutorialViewData;

    protected override async Task Arrive()
    {
        // The popup may be destroyed while the camera is on its way, so it is checked again before
        // any words are shown.
        await GoThere();
        if (!this.Alive())
            return;
        Say();
        await Wait.Seconds(RestSeconds);
    }

    private async Task GoThere()
    {
        // Only the movement and the light are skipped without data; Arrive still goes on to the
        // words.
        if (_surfaceViewData is not { } seen)
        {
            Log.Error("SurfaceBlockerTutorialPopup: SetTutorialData was not called with SurfaceBlockerTutorialViewData or SurfacePosition is null");
            return;
        }
        // Without a camera there is nothing to wait for, and the light turns at once.
        if (_holeGameController.Camera() is { } camera)
            await camera.LookAtObject(seen.SurfacePosition, FollowingObjectDuration, Ease.InOutSine);
        if (this.Alive())
            TurnLightTo(seen.LightPosition);
    }
}

/// <summary>
/// Moves the camera to the hole, since that is what the super booster changes, and gives it back afterwards. Shown only once, even if
/// the level is lost.
/// </summary>
public sealed class SuperBoosterTutorialPopup(string words) : BlockerTutorialPopup(words)
{
    private const string Source = "super_booster";
    private const float SecondsThere = 0.8f, SecondsBack = 0.5f;

    private SuperBoosterTutorialViewData? _viewData;
    private IHoleGameController _holeGameController = null!;
    private TutorialsDataModel _tutorialsDataModel = null!;
    private ILogger _logger = null!;

    [Inject]
    public void Receive(IHoleGameController holeGameController, TutorialsDataModel tutorialsDataModel, ILogger logger) =>
        (_holeGameController, _tutorialsDataModel, _logger) = (holeGameController, tutorialsDataModel, logger);

    public override void SetTutorialData(IBlockerTutorialViewData viewData) => _viewData = viewData as SuperBoosterTutorialViewData;

    protected override async Task Arrive()
    {
        if (_viewData == null)
        {
            _logger.Error("SuperBoosterTutorialPopup: SetTutorialData was not called with SuperBoosterTutorialData", ErrorTags.Superbooster);
            return;
        }
        // Both checks come before the lesson is marked as seen, so missing view data or a missing
        // camera doesn't use it up.
        if (_holeGameController.Camera() is not { } camera)
            return;
        // Marked before the camera starts, because the awaited movement may outlast the level.
        _tutorialsDataModel.SetFtueState(_viewData.BlockerName, true);
        SignalBus.Get<TutorialStepStartedAnalyticSignal>().Invoke(TutorialIdMap.SuperBoosterActivation, BlockerName, Source);
        // LevelView can't be null at this point, since the camera was just found through it.
        await camera.LookAtObject(_holeGameController.LevelView!.PlayerView.PlayerPosition, SecondsThere, Ease.InOutSine);
        if (this.Alive())
            Say();
    }

    protected override async Task Depart()
    {
        SignalBus.Get<TutorialStepCompletedAnalyticSignal>().Invoke(TutorialIdMap.SuperBoosterActivation, BlockerName, Source);
        // The camera is looked up again instead of being kept from Arrive, because the level may
        // have changed in between. Without one there is nothing to release.
        if (_holeGameController.Camera() is { } camera)
            await camera.ReleaseLookAt(SecondsBack, Ease.InOutSine);
    }
}

file static class Cameras
{
    /// <summary>
    /// Gives null if the level, its view or its player view is missing, or if the player view isn't
    /// a HoleGamePlayerView. Callers therefore need one check instead of four.
    /// </summary>
    public static CameraFollow? Camera(this IHoleGameController? level) => (level?.LevelView?.PlayerView as HoleGamePlayerView)?.CameraFollow;
}
