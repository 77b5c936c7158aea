/*
 * Checks how BoardCamera maps the world to the screen and back, and what its Frustum sees.
 * Positive X is to the right, positive Z is farther away, and Y on the screen grows upwards. The
 * tests share a camera setup whose right edge is about 9.8 units from the target.
 */
using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public class BoardCameraTests
{
    private readonly BoardCamera _camera = new() { Screen = new Vector2(450, 975), Target = new Vector3(3, 0, 5) };

    [Fact]
    public void RightIsRightAndFarIsUp()
    {
        var middle = _camera.ToScreen(_camera.Target);
        // Doubling before rounding and halving after it rounds to half pixels, as the middle of
        // 975 is 487.5.
        Assert.Equal(new Vector2(225, 487.5f), Vector2.Round(middle * 2) / 2);
        Assert.True(_camera.ToScreen(_camera.Target + Vector3.UnitX).X > middle.X);
        Assert.True(_camera.ToScreen(_camera.Target + Vector3.UnitZ).Y > middle.Y);
        Assert.Equal(450, _camera.ToScreen(_camera.Target + new Vector3(9.8f, 0, 0)).X, 1f);
    }

    [Fact]
    public void APointOfTheGroundIsFoundAgainFromTheScreen()
    {
        var place = new Vector3(-4, 0, 17);
        Assert.True(Vector3.Distance(place, _camera.OnGround(_camera.ToScreen(place))!.Value) < 0.01f);
    }

    /// <summary>
    /// The box is 2 wide, so at 10.4 it begins at 9.4, inside the edge at 9.8. With a share of 0.2
    /// it begins at 10.2, outside.
    /// </summary>
    [Theory]
    [InlineData(10.4f, 1, true)]
    [InlineData(10.4f, 0.2f, false)]
    [InlineData(30, 1, false)]
    public void ABoxAtTheEdgeIsSeenUnlessItIsShrunk(float x, float share, bool seen) =>
        Assert.Equal(seen, new Frustum(_camera.ViewProjection).Sees(new Bounds(_camera.Target + new Vector3(x, 0, 0), new Vector3(2)), share));
}
