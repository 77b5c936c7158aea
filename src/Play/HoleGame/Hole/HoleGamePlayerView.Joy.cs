/*
 * Celebrates the last goal by moving the hole and the camera. Feast makes the hole a little wider
 * and starts the camera's approach, and LeapForJoy starts the leaps without waiting for them. Both
 * scale the visual holder through _growth, which Grow shares, so a new movement must first stop
 * the old one.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    private const float GrowSeconds = 0.35f, LeapSeconds = 0.14f, LandSeconds = 0.28f, LeapSize = 1.12f, BreathSize = 1.06f;
    private const int Leaps = 2;

    /// <summary>How much nearer the camera comes until the win screen opens.</summary>
    private const float ShareOfDistance = 0.62f, ApproachSeconds = 0.9f, Devotion = 0.4f;

    /// <summary>The last goal has been swallowed: the hole grows, and everything around it pours in.</summary>
    private void Feast()
    {
        _isFeasting = true;
        Grow(HoleRadius / BaseHoleRadius * BreathSize, GrowSeconds);
        ComeCloser();
    }

    private void LeapForJoy() => Leap().Forget();

    private async Task Leap()
    {
        SoundManager.Instance?.PlaySoundFx(SoundFxType.TimeBaseBonusProgressbarEndSound, 0, isLooping: false);
        MusicManager.Instance?.Rejoice();
        for (var i = 0; i < Leaps && !IsDestroyed; i++)
        {
            Board.Effects.Burst(PlayerPosition, i == 0 ? Bursts.Grow : Bursts.Fountain, HoleRadius);
            _growth?.Kill();
            // Read anew for each leap, so that the hole lands at the size it has by then.
            var size = HoleRadius / BaseHoleRadius;
            await (_growth = _visualHolder.Transform.ScaleTo(size * LeapSize, LeapSeconds).Ease(Ease.OutQuad));
            // The hole may have been destroyed during the leap up, so this is checked again before
            // landing.
            if (!IsDestroyed)
                await (_growth = _visualHolder.Transform.ScaleTo(size, LandSeconds).Ease(Ease.OutBack));
        }
    }

    private void ComeCloser()
    {
        // From a zoom of 10 the camera goes to 6.2.
        CameraFollow.UpdateZoomTween(CameraFollow.Zoom, CameraFollow.Zoom * ShareOfDistance, ApproachSeconds, 0, Ease.InOutQuad).Forget();
        Move.Value(0, Devotion, ApproachSeconds, share => _cameraTarget.Devotion = share).Ease(Ease.InOutQuad).For(SceneObject);
    }
}
