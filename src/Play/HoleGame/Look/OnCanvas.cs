using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Tells where on the canvas something of the board is seen. Letters are sharp there on every machine.</summary>
internal static class OnCanvas
{
    /// <summary>The height of the play screen's header, in units of the canvas.</summary>
    public const float Header = 264;

    /// <summary>The screen's lower left corner in the canvas's world.</summary>
    public static Vector3 Corner => GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(Vector2.Zero);

    /// <summary>How long a unit of the canvas is in its world.</summary>
    public static float Unit => -2 * Corner.Y / GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Y;

    /// <summary>The height of a place that is so many units below the header, in the canvas's world.</summary>
    public static float HeightBelowHeader(float distance) => -Corner.Y - (Header + distance) * Unit;

    public static Vector3 PlaceOf(Vector3 boardPlace, float depth) =>
        GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(GameHost.Current.Part<BoardRenderer>().Camera.ToScreen(boardPlace)) with
        {
            Z = depth,
        };
}
