/*
 * Checks which stage a number of won days gives, which progress point the last win moved, and when
 * a new picture is reached.
 */
using UI.Plant;
using UI.Plant.PlantPopUpNS;

namespace Nelvora.Game.Tests.Rewards;

public sealed class PlantTests
{
    /// <summary>The last column is the stage that the last win has moved.</summary>
    [Theory]
    [InlineData(0, 0, -1)]
    [InlineData(3, 1, 1)]
    [InlineData(5, 1, 2)]
    [InlineData(10, 2, 2)]
    [InlineData(11, 2, 3)]
    [InlineData(30, 3, 3)]
    public void ThePlantGrowsWithTheWonDays(int days, int stage, int moved)
    {
        // At 10 days, stage and moved point are both 2. The 11th win already moves point 3 while
        // the stage stays 2. Without a win, the index is -1.
        var progress = PlantProgressData.Of(new DateTime(2026, 6, 5), days);
        Assert.Equal((stage, moved), (progress.currentStage, PlantPopUpProgressController.GetProgressPointIndex(progress)));
    }

    [Theory]
    [InlineData(0.4f, 1, false)]
    [InlineData(0.5f, 2, true)]
    public void ANewPictureComesOnTheDayOnWhichItIsReached(float ratio, int picture, bool isNew) =>
        Assert.Equal((picture, isNew), (PlantStages.IndexAt(ratio, 5), PlantStages.IsGrownUpToday(new DateTime(2026, 6, 15), ratio, 5)));
}
