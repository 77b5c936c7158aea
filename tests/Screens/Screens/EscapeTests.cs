/*
 * Checks what the Escape key does, one layer at a time: what lies in front goes first, another
 * page leads home, and only the bare lobby asks whether to quit. Each test adds its own
 * EscapeCommandManager, opens the lobby, lays something over it and presses the key. The added
 * registry entries and the static template methods at the end supply the popups.
 */
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.Promotions.Runtime;
using Raylib_cs;
using UI.PopUpNs;

namespace Nelvora.Game.Tests.Screens;

public sealed class EscapeTests : ScreensFixture
{
    private const string Settings = "SettingsPopUpLifeSystem", Older = "PiggyBank";

    /// <summary>
    /// The second argument of each entry must equal the name in a Template attribute below, because
    /// the asset's key chooses the template.
    /// </summary>
    protected override UIData Registry()
    {
        var data = base.Registry();
        data.uiDataModels.AddRange([
            Entry(Settings, "TestSettings", preload: false),
            Entry(Older, "TestOlder", preload: false),
            Entry(EscapeCommandManager.Question, "TestQuestion", preload: false)]);
        return data;
    }

    /// <summary>
    /// The two popups close in different ways: the settings through IClosedByBackKey, the older one
    /// through the cross in its view.
    /// </summary>
    [Theory]
    [InlineData(Settings)]
    [InlineData(Older)]
    public void TheBackKeyClosesWhatIsInFrontAndAsksBeforeItLeavesTheGame(string popup)
    {
        Host.World.Add(Area().Add(new EscapeCommandManager()));
        Screens.OpenScreen(Lobby);
        Screens.OpenScreen(popup);
        // The popup has only just been opened, so this press must do nothing. The same key works
        // 0.4 seconds later.
        Press();
        Assert.True(Screens.IsScreenActive(popup));
        Host.Run(0.4f);
        Press();
        Assert.Equal(Lobby, Screens.Peek()!.GetName());
        // Comes right after the closing and must be ignored too, so a quick double press can't run
        // on from the popup to the question.
        Press();
        Assert.Equal(Lobby, Screens.Peek()!.GetName());
        Host.Run(0.4f);
        Press();
        Assert.Equal((EscapeCommandManager.Question, false), (Screens.Peek()!.GetName(), Host.IsQuitting));
        Host.Run(0.4f);
        // A further press takes the question away again instead of answering it with yes.
        Press();
        Assert.Equal((Lobby, false), (Screens.Peek()!.GetName(), Host.IsQuitting));
    }

    [Fact]
    public void ItClosesThePopupThatLiesOverTheLobby_AfterWhatThatOneOpenedInside_AndDoesNotLeaveTheGame()
    {
        Host.World.Add(Area().Add(new EscapeCommandManager()));
        Screens.OpenScreen(Lobby);
        var popup = new TestPopup();
        // Added to the tree directly and not opened through Screens, so the stack that Peek reads
        // doesn't know it.
        Container.SceneObject.Find("PopupsContainer")!.Add(popup.SceneObject);
        var rules = Area();
        popup.SceneObject.Add(rules.Add(Pieces.Popup("", 700, rules.Destroy)));
        Host.Run(0.5f);
        Press();
        // The rules lie inside the popup, so the first press may take only them and must leave the
        // popup open.
        Assert.Equal((true, false), (rules.IsDestroyed, popup.IsClosed));
        Host.Run(0.5f);
        Press();
        Assert.True(popup.IsClosed);
        Host.Run(0.5f);
        Press();
        // Nothing lies over the lobby any more, and even then the press must not quit by itself.
        Assert.False(Host.IsQuitting);
    }

    [Fact]
    public void EscapeClosesOpenPartsOfTheLobbyBeforeItAsksToQuit()
    {
        Host.World.Add(Area().Add(new EscapeCommandManager()));
        Screens.OpenScreen(Lobby);
        var tray = Area();
        // The tray is no popup, only a close button within the lobby's tree, and Escape has to
        // find it there.
        Screens.Peek()!.SceneObject.Add(tray.Add(Pieces.IconButton("close", tray.Destroy).SceneObject));
        Host.Run(0.5f);
        Press();
        Assert.Equal((true, Lobby), (tray.IsDestroyed, Screens.Peek()!.GetName()));
        Host.Run(0.5f);
        Press();
        Assert.Equal(EscapeCommandManager.Question, Screens.Peek()!.GetName());
    }

    [Fact]
    public void FromAnotherPageItLeadsHome()
    {
        Host.World.Add(Area().Add(new EscapeCommandManager()));
        Screens.OpenScreen(Lobby);
        Container.menuManager.OpenPageSlowly(MenuManager.CardsScreenIndex);
        Host.Run(0.5f);
        Press();
        // The lobby is the top screen on either page, so Peek alone wouldn't prove the way home;
        // the menu's page is checked as well.
        Assert.Equal((true, Lobby), (Container.menuManager.IsInScreen(MenuManager.MainScreenIndex), Screens.Peek()!.GetName()));
        Host.Run(0.5f);
        Press();
        Assert.Equal(EscapeCommandManager.Question, Screens.Peek()!.GetName());
    }

    /// <summary>
    /// Runs a single frame, enough to handle the key. Longer waits stay with the tests, which
    /// depend on the time between two presses.
    /// </summary>
    private void Press()
    {
        Host.Part<KeyInput>().Press(KeyboardKey.Escape);
        Host.Run(1 / 60f);
    }

    [Template("TestSettings")] public static SceneObject SettingsView() => Area().With(new TestSettings());
    [Template("TestOlder")] public static SceneObject OlderView() => new WithCross(Older);
    [Template("TestQuestion")] public static SceneObject QuestionView() => new WithCross(EscapeCommandManager.Question);

    private sealed class TestPopup : PopupViewBase
    {
        public TestPopup() => Pieces.Screen(Pieces.Popup("", 900, Close)).With(this);
    }

    private sealed class WithCross : PopUp
    {
        private readonly string _name;

        public WithCross(string name)
        {
            _name = name;
            // The container is looked up when the cross is pressed, not when the view is built.
            Pieces.Screen(Pieces.Popup("", 900, () => UIContainer.Instance!.screenManager!.CloseScreen(name))).With(this);
        }

        public override string GetName() => _name;
    }

    /// <summary>
    /// Its view has no cross, so OnExitButtonDown is the way for the key to close it.
    /// </summary>
    private sealed class TestSettings : PopUp, IClosedByBackKey
    {
        public override string GetName() => Settings;
        public void OnExitButtonDown() => UIContainer.Instance!.screenManager!.CloseScreen(Settings);
    }
}
