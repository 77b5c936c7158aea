/*
 * Takes each ordered pair of avatars, an animal beside itself included, and demands two
 * celebrations that differ in stance and in act.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class JoyTests
{
    [Fact]
    public void TwoSideBySideNeverCelebrateAlike()
    {
        using var host = new GameHost();
        var animals = host.Part<ContentResources>().Load<string[]>("avatars")!;
        foreach (var (left, right) in animals.SelectMany(_ => animals, static (left, right) => (left, right)))
        {
            // One draw could differ by luck if the choice varies between calls, so each pair is
            // drawn twenty times.
            for (var i = 0; i < 20; i++)
            {
                var joys = Joy.Of(left, right);
                Assert.NotEqual(joys.Left.Stance, joys.Right.Stance);
                Assert.NotEqual(joys.Left.Act, joys.Right.Act);
            }
        }
    }
}
