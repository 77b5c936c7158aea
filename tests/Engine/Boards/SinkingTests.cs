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
}
