using System.Numerics;
using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Sounds;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// Warns that a platform is about to leave: it blinks, and its chain can be heard nearby. Then the gangways fold up. A ring invites a hole that
/// stands ashore, and shows one that is only half on board, and holds the platform up, where to stand.
/// </summary>
internal sealed class DepartureSign(MovingPlatformGroupData group, MovingPlatformMovementController movement, IHoleGamePlayerView? hole)
{
    private const float Seconds = 1.3f, BlinksASecond = 2.5f, Earshot = 1.5f * ModularSurfaceConst.UnitSize;

    private readonly List<Gangway> _gangways = Gangway.Lay(group);
    private readonly BoardingMark _mark = new(group);
    private bool _isShown, _hasBroughtHole, _hasLeft;
    private double _begun;

    public void Tick()
    {
        var (now, isDue) = (GameHost.Current.Clock.Now, group.IsMoored && group.CurrentPauseTimer < Seconds);
        var isNear = hole != null && group.Views.Exists(view => Vector3.Distance(view.Transform.Position, hole.PlayerPosition) < Earshot);
        if (isDue && !_isShown)
        {
            _begun = now;
            if (isNear)
                SoundManager.Instance?.PlaySoundFx(SoundFxType.BoxWiggleChains, 0, isLooping: false);
        }
        _isShown = isDue;
        var (isHeldUp, isTouched) = (movement.IsHeldUp(group), movement.IsTouched(group));
        if (!group.IsMoored)
            (_hasBroughtHole, _hasLeft) = (isTouched, true);
        // Until it first leaves, players who are still far away see what it is for.
        var invites = group.IsMoored && !_hasBroughtHole && (isNear || !_hasLeft && group.Views.Count > 0) && (isHeldUp || !isTouched);
        _mark.Tick(invites || isDue && isHeldUp ? hole : null);
        var isLit = isDue && !isHeldUp && (now - _begun) * BlinksASecond % 1 < 0.5;
        foreach (var view in group.Views)
            (view as HoleGameMovingPlatformItemView)?.Light(isLit);
        var staysOpen = group.IsMoored && (group.CurrentPauseTimer > Gangway.FoldSeconds || isHeldUp);
        foreach (var gangway in _gangways)
            gangway.Turn(staysOpen && gangway.Reaches(group.CurrentPathIndex) ? 1 : -1);
    }
}
