/*
 * Checks where a number lying on a progress bar changes its outline, measured from the number's
 * own place.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class ProgressBarTests
{
    [Theory]
    [InlineData(0, 0.5f, 0)]
    [InlineData(60, 0.5f, -60)]   // a picture stands on the bar's beginning
    [InlineData(60, 1, 40)]
    public void ANumbersOutlineChangesWhereTheFillingEnds(float place, float filled, float change)
    {
        using var host = new GameHost();
        var bar = ProgressBar(210);
        bar.SetRatio(filled);
        var number = NumberOn(bar.SceneObject).At(place, 0).SceneObject.Get<Text>()!;
        host.World.Add(Screen(bar.At(30, 200)));
        host.Run(0.1f);
        // A half-full bar ends at its middle, which is -60 for a number that stands 60 to the
        // right. A full one ends 100 from the middle, so 100 - 60 = 40.
        Assert.Equal(change, number.OutlineBefore!.Value.End, 0.1f);
    }
}
