using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using NewBoardEngine.Blockers;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class LevelNewsTests
{
    /// <summary>The finger may have touched the screen during the news before, or before there was time to read.</summary>
    [Fact]
    public void DraggingOnClosesTheNewsWithoutATap()
    {
        using var screen = new ScreenHost();
        var input = screen.Game.Part<TouchInput>();
        input.Press(new Vector2(200, 300));
        screen.Run(0.1f);
        var popup = new BlockerTutorialPopup("Frogs hop away. Catch them!", "apple");
        screen.Game.World.Add(popup.SceneObject);
        popup.Initialize(null!);
        popup.ShowAsync().Forget();
        screen.Run(5);
        Assert.True(popup.Alive());
        input.MoveTo(new Vector2(240, 300));
        screen.Run(1);
        Assert.False(popup.Alive());
    }
}
