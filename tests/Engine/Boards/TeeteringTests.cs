using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public sealed class TeeteringTests
{
    [Theory]
    [InlineData(2, 0, true)] // over the rim
    [InlineData(5, 0, false)] // far off
    [InlineData(0, 0, false)] // in the middle: it wouldn't know which way
    [InlineData(2, -1, false)] // falling already
    public void AThingOverTheRimLeansIntoTheHole(float x, float y, bool leans)
    {
        var box = new Bounds(new Vector3(x, y + 0.5f, 0), new Vector3(1));
        var top = Vector3.Transform(Vector3.UnitY, new Teetering(Vector3.Zero, 2.2f, now: 0).Lean(Matrix4x4.CreateTranslation(x, y, 0), box));
        Assert.Equal(leans, top.X < x - 0.05f);
        Assert.Equal(leans, top.Y < y + 0.99f);
    }

    /// <summary>Whoever sees it lean in believes that it falls.</summary>
    [Theory]
    [InlineData(2, 0.0)] // too large for the hole
    [InlineData(2.7f, null)] // the hole only passes by
    public void AThingThatStaysHardlyLeans(float x, double? firmSince)
    {
        var box = new Bounds(new Vector3(x, 0.5f, 0), new Vector3(1));
        for (var now = 0f; now < 2; now += 0.01f)
            Assert.InRange(
                Vector3.TransformNormal(
                    Vector3.UnitY, new Teetering(Vector3.Zero, 2.2f, now).Lean(Matrix4x4.CreateTranslation(x, 0, 0), box, firmSince)).Y,
                0.99f,
                1);
    }
}
