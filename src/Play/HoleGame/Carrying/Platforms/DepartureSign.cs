using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.Presentation.Sounds;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// Warns that a platform is about to leave: it blinks, and its bell can be heard nearby. Then the gangways fold up. A ring invites a hole that
/// stands ashore, and shows when the platform will leave and be back. It also shows a hole that is only half on board, and holds the platform up,
/// where to stand.
/// </summary>
internal sealed class DepartureSign(MovingPlatformGroupData group, MovingPlatformMovementController movement, IHoleGamePlayerView? hole)
{
    private const float Seconds = 1.8f, BlinksASecond = 2.5f, Nearby = 2.5f * ModularSurfaceConst.UnitSize;

    private readonly List<Gangway> _gangways = Gangway.Lay(group);
    private readonly BoardingMark _mark = new(group);
    private bool _isShown, _hasBroughtHole, _hasLeft;
    private double _begun;

    /// <summary>The end to which the platform has carried the hole. No ring is shown there, since the hole has no reason to go back.</summary>
    private int? _landing;

    public void Tick()
    {
        var last = group.PathWorldPositions.Count - 1;
        if (last < 1)
            return;
        var (now, isDue) = (GameHost.Current.Clock.Now, group.IsMoored && group.CurrentPauseTimer < Seconds);
        var here = group.CurrentPathIndex;
        var isNear = IsNear(here);
        if (isDue && !_isShown)
        {
            _begun = now;
            if (isNear)
                SoundManager.Instance?.PlaySoundFx(SoundScores.Effects["ferryBell"], 1, isLooping: false);
        }
        _isShown = isDue;
        var (isHeldUp, isTouched) = (movement.IsHeldUp(group), movement.IsTouched(group));
        if (!group.IsMoored)
        {
            _hasBroughtHole = isTouched;
            _hasLeft = true;
        }
        else if (_hasBroughtHole)
            _landing = here;
        // Until it first leaves, players who are still far away see what it is for.
        var invites = group.IsMoored && !_hasBroughtHole && (isNear || !_hasLeft && group.Views.Count > 0) && (isHeldUp || !isTouched);
        var boards = invites || isDue && isHeldUp;
        var nearest = hole == null || group.DistanceAt(0, hole.PlayerPosition) < group.DistanceAt(last, hole.PlayerPosition) ? 0 : last;
        var awaits = !isTouched && nearest != _landing && !group.IsMooredAt(nearest) && IsNear(nearest);
        _mark.Tick(boards || awaits ? hole : null, boards ? here : nearest);
        var isLit = isDue && !isHeldUp && (now - _begun) * BlinksASecond % 1 < 0.5;
        foreach (var view in group.Views)
            (view as HoleGameMovingPlatformItemView)?.Light(isLit);
        var staysOpen = group.IsMoored && (group.CurrentPauseTimer > Gangway.FoldSeconds || isHeldUp);
        foreach (var gangway in _gangways)
            gangway.Turn(staysOpen && gangway.Reaches(here) ? 1 : -1);
    }

    private bool IsNear(int end) => hole != null && group.DistanceAt(end, hole.PlayerPosition) < Nearby;
}
