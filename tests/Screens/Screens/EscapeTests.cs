using Nelvora.Engine.Inputs;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Promotions.Runtime;
using Raylib_cs;
using UI.PopUpNs;

namespace Nelvora.Game.Tests.Screens;

public sealed class EscapeTests : ScreensFixture
{
    private const string Settings = "SettingsPopUpLifeSystem";

    protected override UIData Registry()
    {
        var data = base.Registry();
        data.uiDataModels.Add(Entry(Settings, "TestSettings", preload: false));
        return data;
    }

    [Fact]
    public void TheBackKeyClosesTheSettingsAndThenLeavesTheLobby()
    {
        Host.World.Add(Area().Add(new EscapeCommandManager()));
        Screens.OpenScreen(Lobby);
        Screens.OpenScreen(Settings);
        Press();
        Assert.True(Screens.IsScreenActive(Settings));
        Host.Run(0.4f);
        Press();
        Assert.Equal(Lobby, Screens.Peek()!.GetName());
        Press();
        Assert.False(Host.IsQuitting);
        Host.Run(0.4f);
        Press();
        Assert.True(Host.IsQuitting);
    }

    [Fact]
    public void ItClosesThePopupThatLiesOverTheLobbyAndDoesNotLeaveTheGame()
    {
        Host.World.Add(Area().Add(new EscapeCommandManager()));
        Screens.OpenScreen(Lobby);
        var popup = new TestPopup();
        Container.SceneObject.Find("PopupsContainer")!.Add(popup.SceneObject);
        Host.Run(0.5f);
        Press();
        Assert.True(popup.IsClosed);
        Host.Run(0.5f);
        Press();
        Assert.False(Host.IsQuitting);
    }

    private void Press()
    {
        Host.Part<KeyInput>().Press(KeyboardKey.Escape);
        Host.Run(1 / 60f);
    }

    [Template("TestSettings")] public static SceneObject SettingsView() => Area().With(new TestSettings());

    private sealed class TestPopup : PopupViewBase
    {
        public TestPopup() => Pieces.Screen(Pieces.Popup("", 900, Close)).With(this);
    }

    private sealed class TestSettings : PopUp, IClosedByBackKey
    {
        public override string GetName() => Settings;
        public void OnExitButtonDown() => UIContainer.Instance!.screenManager!.CloseScreen(Settings);
    }
}
