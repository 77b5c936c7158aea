using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class StanceTests
{
    /// <summary>Players can choose any of them. The animal then appears in these ways in the profile and after a contest.</summary>
    [Fact]
    public void EachAnimalOfAPlayerCanStandInEachWay()
    {
        using var host = new GameHost();
        foreach (var animal in host.Part<ContentResources>().Load<string[]>("avatars")!)
        {
            foreach (var stance in Stance.All)
                host.World.Add(Pieces.Figure(stance.Of(animal), 300, phase: 0));
        }
        host.Run(0.1f);
    }
}
