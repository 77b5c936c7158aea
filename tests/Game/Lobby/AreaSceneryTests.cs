/*
 * Touches each animal in four completed areas and expects it to hop. The touch goes straight to
 * the animal's handler, so neither its place on the screen nor what covers it matters.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.Tests.Lobby;

public sealed class AreaSceneryTests
{
    /// <summary>Players tap whatever looks at them.</summary>
    [Theory]
    [InlineData("sunnyGarden")]
    [InlineData("toyTown")]
    [InlineData("deepWinter")]
    [InlineData("candyBeach")]
    public void EachAnimalHopsAsSoonAsItIsTouched(string area)
    {
        using var host = new GameHost();
        ShownAlone.In(host);
        var scenery = AreaScenery.Complete(AreaScenery.Of(IslandLook.Of(area)));
        host.World.Add(scenery);
        host.Run(0.1f);
        Assert.All(scenery.GetAllInChildren<Animal>(), animal =>
        {
            animal.SceneObject.Get<AnyTouch>()!.OnPointerDown(new PointerEvent());
            host.Run(0.2f);
            // After 0.2 seconds the hop must have lifted the animal by more than 8. A failure
            // names its picture.
            Assert.True(Placing.RectOf(animal).MotionOffset.Y > 8, animal.Picture);
        });
    }
}
