/*
 * Turns four answers, whether a cell is joined above, below, right and left, into a model and a
 * clockwise turn in degrees. Choose serves the floor itself. DetermineCautionLineTypeAndAngle
 * reads the same four flags as sides with a line, has its own answers for one or three of them,
 * and hands the rest to Choose. Both only compute from their arguments and keep no state.
 */
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>The piece and its turn for each choice of joined sides.</summary>
internal static class FloorPieces
{
    /// <summary>
    /// Each shape is modelled once and turned for its other positions. A corner joined below and
    /// left has angle 0; joined above and left it is the same model a quarter turn clockwise, so
    /// 90.
    /// </summary>
    public static (Kind Type, int Angle) Choose(bool up, bool down, bool right, bool left, bool isRounded)
    {
        // Rounding matters only where exactly two neighbouring sides are joined; the other shapes
        // ignore it.
        var corner = isRounded ? Kind.OutCornerRound : Kind.OutCorner;
        // The order is up, down, right, left, not clockwise. The sixteen arms cover each
        // combination, so there is no default arm.
        return (up, down, right, left) switch
        {
            (false, false, false, false) => (Kind.Solo, 0),
            (false, true, false, false) => (Kind.OutCornerTwo, 0),
            (false, false, false, true) => (Kind.OutCornerTwo, 90),
            (true, false, false, false) => (Kind.OutCornerTwo, 180),
            (false, false, true, false) => (Kind.OutCornerTwo, 270),
            (false, false, true, true) => (Kind.SidesTwo, 0),
            (true, true, false, false) => (Kind.SidesTwo, 90),
            (false, true, false, true) => (corner, 0),
            (true, false, false, true) => (corner, 90),
            (true, false, true, false) => (corner, 180),
            (false, true, true, false) => (corner, 270),
            (false, true, true, true) => (Kind.Side, 0),
            (true, true, false, true) => (Kind.Side, 90),
            (true, false, true, true) => (Kind.Side, 180),
            (true, true, true, false) => (Kind.Side, 270),
            (true, true, true, true) => (Kind.Full, 0),
        };
    }

    /// <summary>Lines are drawn on the sides on which a platform passes.</summary>
    public static (Kind Type, int Angle) DetermineCautionLineTypeAndAngle(bool up, bool down, bool right, bool left) => (up, down, right, left) switch
    {
        (false, true, false, false) => (Kind.Side, 0),
        (false, false, false, true) => (Kind.Side, 90),
        (true, false, false, false) => (Kind.Side, 180),
        (false, false, true, false) => (Kind.Side, 270),
        (false, true, true, true) => (Kind.OutCornerTwo, 0),
        (true, true, false, true) => (Kind.OutCornerTwo, 90),
        (true, false, true, true) => (Kind.OutCornerTwo, 180),
        (true, true, true, false) => (Kind.OutCornerTwo, 270),
        // Two sides or four read as for the floor.
        _ => Choose(up, down, right, left, isRounded: false),
    };
}
