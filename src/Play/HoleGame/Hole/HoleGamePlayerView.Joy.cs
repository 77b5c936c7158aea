using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    private const float LeapSeconds = 0.14f, LandSeconds = 0.28f, LeapSize = 1.3f;
    private const int Leaps = 2;

    /// <summary>The last goal is in: the hole leaps for joy, and what lies around it pours in.</summary>
    private async Task Rejoice()
    {
        _playerPropsPullHandler.IsFeasting = true;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.TimeBaseBonusProgressbarEndSound, 0, isLooping: false);
        MusicManager.Instance?.Rejoice();
        for (var i = 0; i < Leaps && !IsDestroyed; i++)
        {
            if (i == 0)
                Board.Effects.Burst(PlayerPosition, Bursts.Grow, HoleRadius);
            _growth?.Kill();
            var size = HoleRadius / BaseHoleRadius;
            await (_growth = _visualHolder.Transform.ScaleTo(size * LeapSize, LeapSeconds).Ease(Ease.OutQuad));
            if (!IsDestroyed)
                await (_growth = _visualHolder.Transform.ScaleTo(size, LandSeconds).Ease(Ease.OutBack));
        }
    }
}
