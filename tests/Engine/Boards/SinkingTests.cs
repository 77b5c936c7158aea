using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public sealed class SinkingTests
{
    [Theory]
    [InlineData(1.6f)]
    [InlineData(5)]
    public void WhatFallsLiesInTheHoleForAMomentAndIsGone(float radius)
    {
        var (last, sinking) = (0f, new Sinking(Vector3.Zero, radius));
        for (var y = -0.1f; y > -5; y -= 0.1f)
        {
            var shown = Move(0.5f, y);
            Assert.InRange(shown.Translation.Y, -radius, last);
            Assert.Equal(1, shown.M11, 3);
            last = shown.Translation.Y;
        }
        Assert.Equal(0, Move(0.5f, -11).M11);
        // Beside the hole things may lie deeper than the board, as in the sea.
        Assert.Equal(-1.2f, Move(radius + 0.1f, -1.2f).Translation.Y);

        Matrix4x4 Move(float x, float y) => sinking.Move(Matrix4x4.CreateTranslation(x, y, 0), new Bounds(new Vector3(x, y, 0), Vector3.One));
    }

    [Theory]
    [InlineData(1.9f, 0.5f, true)] // has just come over the edge: nothing of it vanishes at once
    [InlineData(1.2f, 0.5f, false)] // has tipped
    [InlineData(1.2f, 1.2f, true)] // leans over it, but doesn't fall yet
    [InlineData(2.1f, 0.5f, null)] // stands beside it
    [InlineData(1.2f, 2, null)] // too wide: it rests on the rim
    public void WhatTipsIntoTheHoleReachesOverItsRimNoMore(float x, float width, bool? reaches)
    {
        var overhang = new Sinking(Vector3.Zero, 2).Overhang(new Bounds(new Vector3(x, 0.5f, 0), new Vector3(2 * width, 1, 2 * width)), width);
        Assert.Equal(reaches, overhang == null ? null : overhang > 0);
    }
}
