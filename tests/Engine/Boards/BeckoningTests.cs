using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public sealed class BeckoningTests
{
    /// <summary>The thing is drawn two units wide, but its body is so small that the hole takes it only within its rim.</summary>
    [Fact]
    public void AThingThatIsDrawnLargerStaysBesideTheHoleUntilItFalls()
    {
        const float radius = 4;
        var (beckoning, last) = (new Beckoning(Vector3.Zero, radius, 1, 0, 0), 8f);
        for (var x = 8f; x > 0; x -= 0.05f)
        {
            var seen = beckoning.StepBack(Matrix4x4.CreateTranslation(x, 0, 0), new Bounds(new Vector3(x, 1, 0), new Vector3(2))).M41;
            Assert.True(x < 1.15f * radius || seen - 1 > radius, $"at {x} it is seen at {seen}");
            // The thing neither jumps nor turns back as the hole comes nearer.
            Assert.InRange(last - seen, -0.001f, 0.6f);
            last = seen;
        }
        Assert.Equal(0, last, 0.1f);
    }
}
