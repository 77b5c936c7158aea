/*
 * Adds the same cakes to a Burial before each of 20 steps of a sixtieth of a second, then checks
 * that its shine is fully on for a pile and off otherwise.
 */
using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public sealed class BurialTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(4, 1)]
    public void OnlyAPileHidesTheHole(int cakes, float shine)
    {
        var burial = new Burial();
        for (var frame = 0; frame < 20; frame++)
        {
            // Remainder and whole division put four cakes at the corners of a unit square round
            // the hole.
            for (var i = 0; i < cakes; i++)
                burial.Add(
                    new Bounds(new Vector3(i % 2 - 0.5f, 0.5f, i / 2 - 0.5f), new Vector3(2.4f, 1, 2.4f)), width: 1.2f,
                    eye: new Vector3(0, 60, -35), hole: Vector3.Zero, radius: 2);
            burial.Advance(1 / 60f);
        }
        Assert.Equal(shine, burial.Shine);
    }
}
