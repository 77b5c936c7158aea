using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public sealed class SinkingTests
{
    [Theory]
    [InlineData(1.6f)]
    [InlineData(5)]
    public void AFallingThingGetsFasterAndIsSoonGone(float radius)
    {
        var (last, speed, size, sinking) = (0f, 0f, 1f, new Sinking(Vector3.Zero, radius));
        // Checks the speed against a body that the hole pulls.
        for (var time = 0.05f; time < 0.38f; time += 0.05f)
        {
            var shown = Move(0.5f, -20 * time * time);
            Assert.True(last - shown.Translation.Y > speed);
            Assert.InRange(shown.M11, 0, size);
            (speed, last, size) = (last - shown.Translation.Y, shown.Translation.Y, shown.M11);
        }
        Assert.Equal(0, Move(0.5f, -20 * 0.4f * 0.4f).M11);
        // Beside the hole, things may lie lower than the board, as in the sea.
        Assert.Equal(-1.2f, Move(radius + 0.1f, -1.2f).Translation.Y);

        Matrix4x4 Move(float x, float y) => sinking.Move(Matrix4x4.CreateTranslation(x, y, 0), new Bounds(new Vector3(x, y, 0), Vector3.One));
    }

    [Theory]
    [InlineData(1.9f, 0.5f, true)] // has just come over the edge: nothing of it vanishes at once
    [InlineData(1.2f, 0.5f, false)] // has tipped
    [InlineData(1.2f, 1.2f, true)] // leans over it, but doesn't fall yet
    [InlineData(2.1f, 0.5f, null)] // stands beside it
    [InlineData(1.2f, 2, null)] // too wide: it rests on the rim
    public void AThingThatTipsIntoTheHoleNoLongerReachesOverItsRim(float x, float width, bool? reaches)
    {
        var overhang = new Sinking(Vector3.Zero, 2).Overhang(new Bounds(new Vector3(x, 0.5f, 0), new Vector3(2 * width, 1, 2 * width)), width);
        Assert.Equal(reaches, overhang == null ? null : overhang > 0);
    }

    [Theory]
    [InlineData(2.1f, 0.5f)] // tips over the edge
    [InlineData(0, 2.2f)] // as wide as the hole
    public void TheRimCoversWhateverSinks(float x, float width)
    {
        var (sinking, box) = (new Sinking(Vector3.Zero, 2), new Bounds(new Vector3(x, 0, 0), new Vector3(2 * width, 1, 2 * width)));
        Assert.True(sinking.IsAtRim(box, width));
        Assert.NotNull(sinking.Overhang(box, width));
    }

    [Theory]
    [InlineData(5, 0.4f, false)] // leans, and one of its corners would be below the ground
    [InlineData(1, 0.4f, true)] // the same over the hole: it tips in
    [InlineData(5, -0.5f, true)] // has left the board
    public void OnlyWhatHasLostTheGroundFalls(float x, float middle, bool falls) =>
        Assert.Equal(falls, new Sinking(Vector3.Zero, 2).IsFalling(new Bounds(new Vector3(x, middle, 0), new Vector3(1.4f))));
}
