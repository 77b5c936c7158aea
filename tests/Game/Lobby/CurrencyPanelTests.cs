/*
 * Tests the strip with the coin and life counters, and tutorials whose shade and hand guide the
 * player's taps. The inherited fixture brings the host, the screens and the container with the
 * panel. A counter test typically sets the wanted visibility, changes the player's data or moves
 * the strip, and reads what is shown. A tutorial test typically registers its target with an
 * injector, adds a lesson to the world and hands it the injector; after some time, taps tell what
 * the lesson lets through.
 */
using System.Numerics;
using Core.Event;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Nelvora.Game.Store;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public sealed class CurrencyPanelTests : ScreensFixture
{
    private static readonly CurrencyPanelVisibility Everything = new(true, true, false, true, false, 70);

    protected override string CurrencyPanel => "CurrencyPanel";
    private CurrencyVisualizerContainer Panel => (CurrencyVisualizerContainer)Container.currencyVisualizerContainer;

    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(1, 0)]
    [InlineData(1.7f, 0)]
    [InlineData(2.25f, -0.25f)]
    public void TheStripLeavesWithThePagesBeyondIts(float page, float screens)
    {
        // The strip belongs to pages 1 and 2, so it rests anywhere between them. Half a page
        // before, it is half a screen to the right, and at 2.25 a quarter of a screen to the left.
        Panel.CurrencyPanelVisibility = Everything;
        var coin = Host.World.FindAll<CoinVisualizer>().Single().coinImage;
        var before = coin.Position.X;
        var share = Host.Part<CanvasRenderer>().ScreenUnits.X;
        var animator = Panel.SceneObject.Get<CurrencyVisualizerContainerAnimator>()!;
        animator.SetPosition((1, 2), page);
        Assert.Equal(screens * share * 10 / 2436, coin.Position.X - before, 0.01f);
    }

    /// <summary>Coins on their way to the counter don't count yet.</summary>
    [Fact]
    public void CoinsAreCountedWhenTheyHaveLanded()
    {
        using var hand = new ScreenHost(Host);
        PlayerData.Instance.model.coin = 1500;
        // Coins in the queue are owned but not yet shown: 1500 less 200 makes 1,300.
        PlayerData.Instance.model.coinQueue = 200;
        Panel.CurrencyPanelVisibility = Everything;
        Assert.True(hand.Shows("1,300"));
        // The queue has to be emptied before the event, or the counter would still leave out the
        // 200 coins.
        PlayerData.GetFromCoinQueue(200);
        EventManager.InvokeCoinArrived();
        hand.Run(0.5f);
        Assert.True(hand.Shows("1,500"));
    }

    /// <summary>The popup may close before the coins arrive.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHeapOfCoinsIsCountedWhenItHasLandedOrIsGone(bool lands)
    {
        using var hand = new ScreenHost(Host);
        PlayerData.Instance.model.coin = 1300;
        Panel.ActivateCurrencyContainer();
        Panel.CurrencyPanelVisibility = Everything;
        var heap = CollectablesView.Rising(110);
        heap.Gift = GiftType.Coin;
        Host.World.Add(Screen(Shade(), heap.At(0, 0)));
        // The flight starts before the balance rises, so the counter must hold back the 200 coins
        // while the heap is on its way.
        heap.PlayCollectAnimation();
        PlayerData.Instance.model.coin = 1500;
        hand.Run(0.4f);
        Assert.True(hand.Shows("1,300"));
        // A heap that is destroyed in flight never lands, yet its coins must be shown all the
        // same.
        if (!lands)
            heap.SceneObject.DestroyNow();
        hand.Run(lands ? 1.2f : 0.5f);
        Assert.True(hand.Shows("1,500"));
    }

    /// <summary>Half of each picture is outside its plate.</summary>
    [Fact]
    public void TheCountersPicturesCanBeTappedAtTheirEdge()
    {
        var finger = new Finger(Host);
        Panel.CurrencyPanelVisibility = Everything;
        foreach (var picture in (Transform[])[
            Host.World.FindAll<CoinVisualizer>().Single().coinImage, Host.World.FindAll<LifeSystemDataVisualizer>().Single().heartImage])
        {
            // A tiny target at the picture's left side takes the tap on the part beyond the plate.
            var edge = Group(2, 2).Left(10);
            edge.Name = "edge";
            picture.SceneObject.Add(edge);
            Assert.True(finger.TryTap("edge"));
            // The name is cleared so that the next round finds its own edge and not this one.
            edge.Name = "";
        }
    }

    [Fact]
    public void FlyingCoinsReachTheCounterEvenIfItIsHidden()
    {
        Panel.CurrencyPanelVisibility = Everything;
        // The position is taken while the strip rests. Page 4 then carries the strip away and
        // passive mode follows, but flying coins must still get this target.
        var resting = Panel.GetCoinPosition();
        Panel.SceneObject.Get<CurrencyVisualizerContainerAnimator>()!.SetPosition((2, 2), 4);
        Panel.ActivatePassiveMode();
        Host.Run(1);
        Assert.Equal(0, Vector3.Distance(resting, Panel.GetCoinPosition()), 0.001f);
    }

    /// <summary>After a level, the lobby is locked until all news have been shown, and a tutorial may be one of them.</summary>
    [Fact]
    public void ATutorialsTargetCanBeTappedInALockedLobby()
    {
        using var hand = new ScreenHost(Host);
        var (things, taps) = (new TutorialInjector(), 0);
        var button = Pressable(Card(Gold, 200, 200), "prize", () => taps++);
        things.InjectTutorialObject(button.SceneObject.Add(new TutorialObject("prize", button)));
        Panel.CurrencyPanelVisibility = Everything;
        // The button sits inside the panel, so the lock that follows would take its taps too if
        // the lesson didn't free it.
        Panel.SceneObject.Add(button.SceneObject);
        Container.MakeUINotInteractable();
        var lesson = new Lesson(new LessonPoint("prize", "Tap it!", "gift"));
        Host.World.Add(lesson.SceneObject);
        lesson.Receive(things);
        Host.Run(2);
        hand.Tap("prize");
        Assert.Equal(1, taps);
    }

    /// <summary>The screen ends below the last tile, and beside those at the edge.</summary>
    [Theory]
    [InlineData(-200, 0)]
    [InlineData(-200, -1000)]
    [InlineData(450, 300)]
    [InlineData(-450, -300)]
    public void TheFingertipLiesOnATile_AndTheHandLeavesItsNameToBeRead(float side, float height)
    {
        using var screen = new ScreenHost(Host);
        var things = new TutorialInjector();
        var tile = Pressable(Card(Gold, 200, 200, Label("Bigger start", SmallInk, 180).Bottom(14)), "tile", static () => { });
        things.InjectTutorialObject(tile.SceneObject.Add(new TutorialObject("tile", tile)));
        var board = Screen(tile.SceneObject.At(side, height));
        Host.World.Add(board);
        var lesson = new Lesson(new LessonPoint("tile", "Tap it!", "gift"));
        Host.World.Add(lesson.SceneObject);
        lesson.Receive(things);
        Host.Run(1);
        var hand = Placing.RectOf(Assert.Single(Host.World.FindAll<TutorialHandController>()).Finger);
        // The hand's centre must stay off the tile, while the fingertip, 0.45 of the hand's height
        // from that centre, has to lie on it.
        Assert.False(Placing.RectOf(tile).Contains(hand.Position));
        Assert.True(Placing.RectOf(tile).Contains(hand.ToWorld(new Vector3(hand.Rect.Center + hand.Size * new Vector2(-0.02f, 0.45f), 0))));
        var corners = new Vector3[4];
        hand.GetWorldCorners(corners);
        // Tiles at the edge are the hard case, because the whole hand still has to fit on the
        // board.
        Assert.All(corners, corner => Assert.True(Placing.RectOf(board).Contains(corner)));
    }

    /// <summary>Otherwise its shade would block all taps forever, since the popup can't react any more.</summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("leaving")]
    [InlineData("held")]
    public void ALessonEndsWhenThePopupThatItExplainsTakesNoTapsAnyMore(string why)
    {
        var (things, finger) = (new TutorialInjector(), new Finger(Host));
        var row = Pressable(Card(Gold, 200, 200), "partners", static () => { });
        things.InjectTutorialObject(row.SceneObject.Add(new TutorialObject("partners", row)));
        var menu = Screen(row.SceneObject.Top(0));
        Host.World.Add(Screen(Pressable(Card(Gold, 200, 200), "play", static () => { }).SceneObject.Bottom(0)));
        Host.World.Add(menu);
        var lesson = new Lesson(new LessonPoint("partners", "Tap it!", "gift"));
        Host.World.Add(lesson.SceneObject);
        lesson.Receive(things);
        Host.Run(1);
        // The play button is on another screen, so while the lesson runs, its shade has to stop
        // this tap.
        Assert.False(finger.TryTap("play"));
        // Each reason uses one of three switches: a disabled canvas, a group that isn't
        // interactable, or one that lets raycasts through.
        menu.Get<Canvas>()!.Enabled = why != "closed";
        menu.Add(new CanvasGroup { Interactable = why != "leaving", BlocksRaycasts = why != "held" });
        Host.Run(4);
        Assert.True(finger.TryTap("play"));
    }

    /// <summary>A slow backend or machine may block everything else for a minute.</summary>
    [Fact]
    public void ATutorialContinuesWhileEverythingElseIsLocked()
    {
        using var hand = new ScreenHost(Host);
        var read = new List<string>();
        // The block stays in place to the end, so the taps below must reach the lesson in spite of
        // it.
        Container.BlockInput("a level that is still fetched");
        Host.World.Add(new Lesson(Told("First"), Told("Second")).SceneObject);
        Host.Run(2);
        // A player who taps twice can still read each sentence.
        hand.Tap("Tap to go on");
        hand.Tap("Tap to go on");
        Assert.Equal(["First"], read);
        // After a second, the next sentence has been up long enough to be tapped away.
        Host.Run(1);
        hand.Tap("Tap to go on");
        Assert.Equal(["First", "Second"], read);

        // An empty target makes a lesson point that only tells something, and Done records when it
        // was left.
        LessonPoint Told(string words) => new("", words, "gift") { IsTapped = false, Done = () => read.Add(words) };
    }

    /// <summary>The player has turned the page while the lesson waited for its turn. Its shade would lock the lobby for good.</summary>
    [Fact]
    public void ALessonLeadsToThePageWithWhatItExplains()
    {
        Screens.OpenScreen(Lobby);
        var (menu, known) = (Container.menuManager, new TutorialInjector());
        var (icon, lesson) = (new TutorialObject("icon"), new Lesson(new LessonPoint("icon", "Tap here!", "gift")));
        menu.menuScreens[Lobby].SceneObject.Add(Group(100, 100).Add(icon));
        known.InjectTutorialObject(icon);
        // The icon is on the lobby's page, so it is out of sight from here on until the lesson
        // turns back.
        menu.OpenPageSlowly(MenuManager.CardsScreenIndex);
        Host.Run(1);
        Host.World.Add(lesson.SceneObject);
        lesson.Receive(known);
        Host.Run(1);
        Assert.True(menu.IsInScreen(MenuManager.MainScreenIndex));
    }

    [Fact]
    public void ThePlusBesideTheCoinsOpensTheStore()
    {
        using var hand = new ScreenHost(Host);
        var (listeners, wanted) = (new Listeners(), new List<OpenStoreReason>());
        listeners.Listen<StoreWantedSignal>((OpenStoreReason reason, bool _) => wanted.Add(reason));
        Panel.CurrencyPanelVisibility = Everything;
        hand.Tap("coins");
        listeners.End();
        Assert.Equal([OpenStoreReason.CoinVisualizer], wanted);
    }

    [Fact]
    public void OnlyTheCountersThatAreWantedAreSeen()
    {
        using var hand = new ScreenHost(Host);
        Panel.CurrencyPanelVisibility = new CurrencyPanelVisibility(false, false, true, false, false, 0);
        Assert.Equal((true, false, false), (Panel.SceneObject.Active, hand.Shows("coin"), hand.Shows("heart")));
        // The order is changed on what the getter returns, which must not reach the panel's own
        // setting.
        Panel.CurrencyPanelVisibility.SortingOrder = 9;
        Assert.Equal(0, Panel.CurrencyPanelVisibility.SortingOrder);
        // With nothing wanted, the whole panel is off; above, it stayed active without coins and
        // hearts.
        Panel.CurrencyPanelVisibility = CurrencyPanelVisibility.HiddenVisibility();
        Assert.False(Panel.SceneObject.Active);
    }
}
