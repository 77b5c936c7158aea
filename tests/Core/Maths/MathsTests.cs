/*
 * Pins down the edge cases of angles, rounding, vectors, colours and shuffling. The tests are
 * independent, and most expected values sit on a limit where a simpler formula would give another
 * result.
 */
using System.Numerics;
using Nelvora.Core.Maths;
using Nelvora.Engine;

namespace Nelvora.Core.Tests.Maths;

public class MathsTests
{
    /// <summary>
    /// The range starts at max and rises to min, through 0 if needed. From 300 to 30 it holds 350
    /// and 20 but not 100, and from 90 to 45 it leaves out 60.
    /// </summary>
    [Theory]
    [InlineData(10, 300, 20, false)]
    [InlineData(350, 30, 300, true)]
    [InlineData(20, 30, 300, true)]
    [InlineData(100, 30, 300, false)]
    [InlineData(60, 90, 45, true)]
    [InlineData(60, 45, 90, false)]
    public void AnAngleIsBetweenTheSecondBoundAndTheFirst(float angle, float min, float max, bool expected) =>
        Assert.Equal(expected, MathUtility.IsAngleBetween(angle, min, max));

    /// <summary>
    /// The place (1, -1) lies at 315 degrees, between the walls at 270 and 0. Its height, 5, plays
    /// no part.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0, 90, true)]
    [InlineData(-1, 0, 0, 90, false)]
    [InlineData(1, -1, 0, 270, true)]
    [InlineData(-1, 0, 0, 270, false)]
    public void OnlyAPlaceBetweenTwoWallsIsACorner(float x, float z, float wall, float other, bool expected)
    {
        Assert.Equal(expected, MathUtility.IsItemInCorner(Vector3.Zero, new Vector3(x, 5, z), [wall, other]));
        Assert.False(MathUtility.IsItemInCorner(Vector3.Zero, new Vector3(x, 5, z), [0]));
    }

    /// <summary>
    /// Adding 360 to -1e-7f rounds to 360 in a float, yet the result must be 0. The float nearest
    /// to 1e12 is 999999995904, which leaves 144.
    /// </summary>
    [Theory]
    [InlineData(-90, 270)]
    [InlineData(720, 0)]
    [InlineData(-1e-7f, 0)]
    [InlineData(1e12f, 144)]
    public void EveryAngleComesIntoOneTurn(float angle, float expected) => Assert.Equal(expected, MathUtility.NormalizeAngle(angle));

    /// <summary>
    /// Floors downwards, not towards zero, so -3 becomes -5.
    /// </summary>
    [Theory]
    [InlineData(7, 5, 5)]
    [InlineData(-3, 5, -5)]
    [InlineData(10, 5, 10)]
    public void ANumberIsFlooredToItsBase(int number, int baseNumber, int expected) =>
        Assert.Equal(expected, MathUtility.BaseNumber(number, baseNumber));

    [Fact]
    public void VectorsSnapToEvenPointsAndKeepWhatIsNotGiven()
    {
        // Halves go to the even number: 2.5 to 2 and 3.5 to 4.
        Assert.Equal(new Vector3(2, 4, -2), new Vector3(2.5f, 3.5f, -1.6f).Snap(1));
        Assert.Equal(new Vector3(1, 9, 3), new Vector3(1, 2, 3).But(y: 9));
        Assert.Equal(5, new Vector3(0, 100, 0).DistanceXZ(new Vector3(3, -7, 4)));
    }

    [Theory]
    [InlineData(-1, "000000")]
    [InlineData(0, "336699")]
    [InlineData(1, "FFFFFF")]
    public void AColourGoesFromBlackToWhiteAndBecomesOpaque(float factor, string expected) =>
        Assert.Equal(Color.Hex(expected), (Color.Hex("336699") with { A = 0.2f }).ChangeColorBrightness(factor));

    [Fact]
    public void AShuffleDrawsOnceForEachPlaceButTheFirstFromTheEndOn()
    {
        // The first draw, 0 of 3, swaps "c" with "a". The second, 1 of 2, leaves "b" where it is.
        var draws = new ScriptedRandom(0, 1);
        List<string> cards = ["a", "b", "c"];
        cards.ShuffleWithSeed(draws);
        Assert.Equal(["c", "b", "a"], cards);
        Assert.Equal([3, 2], draws.Bounds);
    }

    private sealed class ScriptedRandom(params int[] results) : Random
    {
        public List<int> Bounds { get; } = [];

        public override int Next(int maxValue)
        {
            Bounds.Add(maxValue);
            // A draw too many runs past the results and throws.
            return results[Bounds.Count - 1];
        }
    }
}
