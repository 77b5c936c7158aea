using System.Numerics;
using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Sounds;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// Warns that a platform is about to leave: it blinks, and its chain can be heard nearby. Then the gangways fold up. While a hole that is only half on board
/// holds it up, a ring shows where to stand instead.
/// </summary>
internal sealed class DepartureSign(MovingPlatformGroupData group, MovingPlatformMovementController movement, IHoleGamePlayerView? hole)
{
    private const float Seconds = 1.3f, BlinksASecond = 2.5f, Earshot = 1.5f * ModularSurfaceConst.UnitSize;

    private readonly List<Gangway> _gangways = Gangway.Lay(group);
    private readonly BoardingMark _mark = new(group);
    private bool _isShown;
    private double _begun;

    public void Tick()
    {
        var (now, isDue) = (GameHost.Current.Clock.Now, group.IsMoored && group.CurrentPauseTimer < Seconds);
        if (isDue && !_isShown)
        {
            _begun = now;
            if (hole != null && group.Views.Exists(view => Vector3.Distance(view.Transform.Position, hole.PlayerPosition) < Earshot))
                SoundManager.Instance?.PlaySoundFx(SoundFxType.BoxWiggleChains, 0, isLooping: false);
        }
        _isShown = isDue;
        var isHeldUp = movement.IsHeldUp(group);
        _mark.Tick(isDue && isHeldUp ? hole : null);
        var isLit = isDue && !isHeldUp && (now - _begun) * BlinksASecond % 1 < 0.5;
        foreach (var view in group.Views)
            (view as HoleGameMovingPlatformItemView)?.Light(isLit);
        var staysOpen = group.IsMoored && (group.CurrentPauseTimer > Gangway.FoldSeconds || isHeldUp);
        foreach (var gangway in _gangways)
            gangway.Turn(staysOpen && gangway.Reaches(group.CurrentPathIndex) ? 1 : -1);
    }
}
