/*
 * Checks how the item view treats items over a level's life: when they get a view, wake, rest,
 * shrink, are swallowed or are saved. A test usually adds items to the fixture, starts the level,
 * lets the host run for some simulated seconds and then looks at views, item states or recovery
 * data. Swallowed items are collected from a signal into one list, in the order they arrive.
 * Pauses, wins and the size booster are set off through the same signals and state that the item
 * view reacts to. Times matter: many checks depend on an item having had long enough to fall and
 * come to rest, or not yet.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ItemsViewTests : IDisposable
{
    private readonly ItemsFixture _board = new();
    private readonly List<int> _swallowed = [];

    /// <summary>
    /// Field initialisers have run by now, so the board exists before the first signal can arrive.
    /// xUnit makes a new instance for each test case, so the list starts empty.
    /// </summary>
    public ItemsViewTests() => SignalBus.Get<HoleGameItemEnteredHoleSignal>().Subscribe(OnSwallowed);

    public void Dispose()
    {
        // The bus is reached statically and outlives this instance; a subscription left behind
        // would go on filling the list of a finished test.
        SignalBus.Get<HoleGameItemEnteredHoleSignal>().Unsubscribe(OnSwallowed);
        _board.Dispose();
    }

    [Fact]
    public void OnlyNearbyItemsAreMovable()
    {
        string[] kinds = ["apple", "crate", "ball", "barrel"];
        // Lays a grid of 32 columns, 1.85 apart and centred on the origin: item 0 stands at
        // (-28.675, 0, -28.675), item 33 one step further along both axes.
        for (var i = 0; i < 1000; i++)
            _board.Add(kinds[i % 4], new Vector3(i % 32 - 15.5f, 0, i / 32 - 15.5f) * 1.85f);
        // Picks the 32 items within 6 of the origin: the middle 6 by 6 block without its four
        // corners. They are raised only afterwards, since height would count towards the length.
        var near = _board.State.Items.Values.Where(item => item.SpawnPosition.Length() < 6).Select(item => item.Index).ToList();
        foreach (var index in near)
            _board.State.Items[index].SpawnPosition.Y = 2;
        _board.Start();
        _board.Host.Run(2);
        // The raised items hang in the air and still nothing is active: an item has to be woken
        // before it falls.
        Assert.Equal(0, _board.Items.ActivePhysicItemCount);
        // The runtime itself allocates memory now and then, but not every time.
        Assert.InRange(Enumerable.Range(0, 3).Min(_ => BytesIn(seconds: 2)), 0, 2000);
        near.ForEach(_board.Items.ActivatePhysics);
        _board.Host.Run(0.3f);
        Assert.Equal(near.Count, _board.Items.ActivePhysicItemCount);
        // Twelve seconds are enough for all of them to land and rest, which brings the count back
        // to zero.
        _board.Host.Run(12);
        Assert.Equal(0, _board.Items.ActivePhysicItemCount);
        // Measures the underside of the bounds, so kinds of different shape can share one range
        // around floor height.
        Assert.All(near, index => Assert.InRange(_board.Items.GetSpawnedItem(index)!.GetWorldBounds().Min.Y, -0.05f, 0.05f));
        Assert.Empty(_swallowed);
    }

    [Fact]
    public void WhileOneOfAGroupFallsNoneOfItRests()
    {
        void Group(HoleGameLevelItemState item) => (item.IsGrouped, item.GroupId) = (true, 7);
        var low = _board.Add("crate", new Vector3(4, 0, 0), Group);
        var high = _board.Add("crate", new Vector3(8, 60, 0), Group);
        // The map needs both indices, so it is filled after the items are added, and before Start,
        // so that the level begins with the group complete.
        _board.State.GroupIdToItemsMap = new() { [7] = [low.Index, high.Index] };
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Items.ActivatePhysics(low.Index);
        _board.Items.ActivatePhysics(high.Index);
        _board.Host.Run(3);
        // The low crate has lain on the floor from the start and would rest by itself; the partner
        // dropped from 60 is still falling and keeps it awake.
        Assert.True(View(low).IsPhysicsActive);
        _board.Host.Run(6);
        Assert.False(View(low).IsPhysicsActive || View(high).IsPhysicsActive);
    }

    /// <summary>Touches each item one frame later than the one before. Some were just about to rest again.</summary>
    [Fact]
    public void ItemsNearTheHoleStayMovable()
    {
        var cookies = Enumerable.Range(0, 20).Select(place => _board.Add("cookie", new Vector3(place - 10, 0, 3))).ToList();
        _board.Start();
        _board.Host.Run(0.3f);
        cookies.ForEach(cookie => _board.Items.ActivatePhysics(cookie.Index));
        // Stops just short of the time after which an untouched item rests, so the loop below
        // meets cookies on both sides of that moment.
        _board.Host.Run(1.9f);
        foreach (var cookie in cookies)
        {
            _board.Marker.InRange.Add(cookie.Index);
            _board.Items.ActivatePhysics(cookie.Index);
            // One frame per cookie: the last of the 20 is touched 19 frames, about 0.32 seconds,
            // after the first, so roughly 2.2 seconds after it was first woken.
            _board.Host.Run(1 / 60f);
        }
        // Longer than a woken item normally stays awake, so being in the marker's range must be
        // what keeps the cookies active.
        _board.Host.Run(3);
        // Comparing indices with an empty list makes a failure name the cookies that fell asleep.
        Assert.Equal([], cookies.Where(cookie => !View(cookie).IsPhysicsActive).Select(cookie => cookie.Index));
    }

    /// <summary>The camera has jumped there. Not all items are active yet, neither at first nor after a short pause.</summary>
    [Fact]
    public void ItemsThatHaveJustBecomeVisibleFallLikeTheRest()
    {
        var place = new Vector3(15, 2, 15);
        (_board.Camera.Width, _board.Camera.Target) = (12, new Vector3(-15, 0, -15));
        // Makes a block of 20 by 20 apples, 0.4 apart: number 21 is shifted by 0.4 along both x
        // and z. The whole block begins outside the camera's view.
        var apples = Enumerable.Range(0, 400).Select(number => _board.Add("apple", place + new Vector3(number % 20, 0, number / 20) * 0.4f)).ToList();
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Camera.Target = place;
        // Waits for the first apple's view alone. Others may still lack one when they are woken on
        // the next line, and that wake-up must not be lost.
        Assert.True(_board.Host.RunUntil(() => _board.Items.GetSpawnedItem(apples[0].Index) != null));
        apples.ForEach(apple => _board.Items.ActivatePhysics(apple.Index));
        _board.Host.Run(0.05f);
        // The pause lasts about a frame, so waking is interrupted while it may still be under way.
        SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(true);
        _board.Host.Run(0.02f);
        SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(false);
        _board.Host.Run(1);
        // Apples start at height 2; one still above 1.9 after a second has not fallen.
        Assert.Equal([], apples.Where(apple => _board.Items.GetItemPosition(apple.Index).Y > 1.9f).Select(apple => apple.Index));
    }

    [Fact]
    public void ItemsFreedBelowAPopupFallWhenItCloses()
    {
        var crate = _board.Add("crate", new Vector3(3, 4, 0));
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Cover.IsThere = true;
        _board.Items.ActivatePhysics(crate.Index);
        _board.Host.Run(3);
        // Exact equality is intended: not even a single physics step may move the crate while the
        // board is covered.
        Assert.Equal(4, _board.Items.GetItemPosition(crate.Index).Y);
        _board.Cover.IsThere = false;
        // ActivatePhysics isn't called again, so the request made under the cover must have been
        // kept until now.
        _board.Host.Run(5);
        Assert.InRange(_board.Items.GetItemPosition(crate.Index).Y, -0.05f, 0.05f);
        Assert.Equal(0, _board.Items.ActivePhysicItemCount);
    }

    [Fact]
    public void AHeldItemWakesOnlyOnceItsBlockerIsGone()
    {
        // The group is set before the item joins the level, so the apple is held from the first
        // frame.
        var item = _board.Add("apple", new Vector3(3, 2, 0), item => item.BlockerDependencyGroupId = 4);
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Items.ActivatePhysics(item.Index);
        _board.Host.Run(0.3f);
        Assert.True(View(item) is { IsPhysicsActive: false, ShouldIgnoreMagnet: true });
        // With -1 the item depends on no blocker any more. The test then wakes it again, so it
        // doesn't show that release alone would be enough.
        _board.Items.SetItemBlockerDependencyGroupId(item.Index, -1);
        _board.Items.ActivatePhysics(item.Index);
        _board.Host.Run(0.3f);
        Assert.True(View(item) is { IsPhysicsActive: true, ShouldIgnoreMagnet: false });
    }

    [Fact]
    public void OnlyWhatTheCameraOrTheHoleCanReachHasAView()
    {
        _board.Camera.Width = 12;
        // Moves the hole far from the camera, so that a view near it can't be owed to the camera.
        _board.Marker.PlayerPosition = new Vector3(-50, 0, -50);
        var seen = _board.Add("crate", Vector3.Zero);
        var hidden = _board.Add("crate", new Vector3(2, 0, 0), item => item.Hidden = true);
        var far = _board.Add("crate", new Vector3(40, 0, 40));
        var carried = _board.Add("crate", new Vector3(40, 0, 30));
        var nearHole = _board.Add("crate", new Vector3(-48, 0, -50));
        _board.Start();
        // Carried stands outside the camera's width and away from the hole; being on a carrier is
        // its one reason to have a view.
        _board.Items.SetItemOnCarrier(carried.Index, true, 0);
        _board.Host.Run(0.1f);
        Assert.Equal(
            [true, false, false, true, true],
            new[] { seen, hidden, far, carried, nearHole }.Select(item => _board.Items.GetSpawnedItem(item.Index) != null));
        // Having a view and being seen are different things: the carried crate has the first
        // without the second.
        Assert.Equal((true, false), (View(seen).IsTrulyVisible, View(carried).IsTrulyVisible));
        // The first sphere reaches the far crate, which has no view. The second touches the crate
        // at the origin, but that one has a view and so doesn't count as culled.
        Assert.True(_board.Items.HasCulledItemInSphere(new Vector3(40, 0, 38), 2));
        Assert.False(_board.Items.HasCulledItemInSphere(new Vector3(-3, 0, 0), 3));
        _board.Camera.Target = new Vector3(40, 0, 40);
        _board.Host.Run(0.1f);
        // Once the camera has moved, the two crates change roles: a view is given up as well as
        // gained.
        Assert.Equal((false, true), (_board.Items.GetSpawnedItem(seen.Index) != null, _board.Items.GetSpawnedItem(far.Index) != null));
    }

    [Fact]
    public void ItemsOverAMissingCellAreSwallowed_ExceptBombsAndFlyingOrHiddenOnes()
    {
        // The camera looks at the gap, so a missing view can't be the reason why an item there is
        // spared.
        var place = _board.Camera.Target = ItemsFixture.PlaceOfMissingCell;
        var lost = _board.Add("apple", place);
        _board.Add("BombBall", place);
        _board.Add("apple", place, item => item.IsInFlight = true);
        _board.Add("apple", place, item => item.Hidden = true);
        // The last two check the limits: one apple lies 6 beside the gap, the other far outside
        // the grid, where having no floor must not count as a missing cell.
        _board.Add("apple", place + new Vector3(6, 0, 0));
        _board.Add("apple", new Vector3(900, 0, 0));
        _board.Start();
        _board.Host.Run(0.5f);
        // Compares the whole list, so an apple reported twice would fail as well.
        Assert.Equal([lost.Index], _swallowed);
        Assert.Null(_board.Items.GetSpawnedItem(lost.Index));
    }

    [Fact]
    public void AnItemThatSwellsWhereItStandsStaysAwake()
    {
        var movers = new HoleGameDynamicController(_board.Catalogue, IdleService.Of<IHoleGameConfigService>());
        var item = _board.Add("puffer", Vector3.UnitX);
        // The controller gets the state after the puffer is in it and before the board starts.
        movers.StartLevel(null!, new HoleGameLevelLayout(), _board.State);
        _board.Start();
        // An item that merely lay there would be resting after three seconds, so the puffer's
        // swelling must be what keeps it awake.
        _board.Host.Run(3);
        // Looks at several moments in a row, since a puffer that dozed off and woke again could
        // pass a single check by luck.
        for (var frame = 0; frame < 6; frame++)
        {
            _board.Host.Run(0.02f);
            Assert.True(View(item).IsPhysicsActive);
        }
        // The fixture doesn't know this controller, so the test has to end it itself.
        movers.DeinitializeLevel();
    }

    [Fact]
    public void WhereTheHoleStartsBesideTheFloorNothingIsSwallowed()
    {
        // Puts the start far outside the floor. The apple itself lies over existing cells and must
        // stay.
        _board.State.SpawnPosition = new Vector3(500, 0, 0);
        _board.Add("apple", new Vector3(1, 0, 1));
        _board.Start();
        _board.Host.Run(0.5f);
        Assert.Empty(_swallowed);
    }

    [Fact]
    public void ASwallowedItemIsSeenForASecondAndItsViewServesAgain()
    {
        var item = _board.Add("apple", new Vector3(1, 0, 1));
        _board.Start();
        // Works without running the host first, because the apple's view already exists when Start
        // returns.
        View(item).OnConsumed();
        _board.Items.ConsumeItemManually(item.Index);
        _board.Host.Run(0.5f);
        Assert.NotNull(_board.Items.GetSpawnedItem(item.Index));
        // This makes 1.3 seconds in all: the view was still there after 0.5 and must be gone by
        // now.
        _board.Host.Run(0.8f);
        Assert.Null(_board.Items.GetSpawnedItem(item.Index));
        Assert.Equal([item.Index], _swallowed);
    }

    /// <summary>From below, a goal can't be recognised.</summary>
    [Theory, InlineData(170, 0), InlineData(90, 0), InlineData(0, 90)]
    public void ThingsThatAreKnockedOverRiseAgain(float pitch, float roll)
    {
        // Sets the six things 4 apart, from x = -10 to 10, so that they can tumble without hitting
        // each other.
        var items = ((string[])["duck", "pear", "penguin", "teddy", "flower", "frog"])
            .Select((id, i) => _board.Add(id, new Vector3(4 * i - 10, 2, 4), item => item.SpawnRotation = new Vector3(pitch, 0, roll))).ToList();
        _board.Start();
        _board.Host.Run(0.3f);
        items.ForEach(item => _board.Items.ActivatePhysics(item.Index));
        _board.Host.Run(5);
        // Turns the upward axis by the item's rotation. A height above 0.8 means a tilt of less
        // than about 37 degrees; lying on its side would give 0.
        Assert.All(items, item => Assert.True(Vector3.Transform(Vector3.UnitY, View(item).Transform.Rotation).Y > 0.8f, item.Id));
    }

    /// <summary>In a resumed level, the thing begins where it was pushed to.</summary>
    [Fact]
    public void SwallowedItemsLeaveTheirPrintAtTheirFirstPlace()
    {
        var pushed = _board.Add("apple", new Vector3(3, 0, 1));
        // Add has stored (3, 0, 1) as the layout position too. Changing the spawn position alone
        // separates the two, as in a resumed level.
        pushed.SpawnPosition = new Vector3(6, 0, 6);
        // Removes a bomb, as balancing does.
        _board.Add("BombBall", new Vector3(-3, 0, 1), item => item.Consumed = true);
        _board.Start();
        _board.Items.ConsumeItemManually(pushed.Index);
        _board.Host.Run(0.3f);
        // The single entry proves two things: the print lies at the layout position, and the bomb
        // that was consumed from the start leaves none.
        Assert.Equal([new Vector3(3, 0, 1)], _board.Host.Part<BoardRenderer>().Prints.Places);
    }

    [Fact]
    public void APauseHoldsWhatFallsInTheAir()
    {
        var item = _board.Add("apple", new Vector3(1, 30, 1));
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Items.ActivatePhysics(item.Index);
        _board.Host.Run(0.5f);
        var speed = View(item).Velocity.Y;
        SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(true);
        // Waking the apple again during the pause must not set it falling.
        _board.Items.ActivatePhysics(item.Index);
        var height = View(item).Body.Position.Y;
        _board.Host.Run(4);
        Assert.Equal(height, View(item).Body.Position.Y);
        SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(false);
        _board.Host.Run(0.02f);
        // The fall goes on at its old speed instead of starting from rest; the tolerance leaves
        // room for the gravity of the short run after the pause.
        Assert.Equal(speed, View(item).Velocity.Y, 0.5f);
        // Makes sure that the apple was really falling before the pause, as two speeds of zero
        // would also match.
        Assert.True(speed < -2);
    }

    /// <summary>A pause makes a flight this long.</summary>
    [Fact]
    public void WhatHasFlownForLongStillFalls()
    {
        var item = _board.Add("apple", new Vector3(3, 2, 0));
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Items.SetItemFlightExempt(item.Index, true);
        _board.Items.ActivatePhysics(item.Index);
        _board.Host.Run(0.1f);
        (View(item).Body.Kind, View(item).Body.Velocity) = (BodyKind.Kinematic, Vector3.Zero);
        // Kinematic bodies aren't moved by gravity, so the apple hangs still for longer than a
        // woken item usually stays awake. The exemption must keep it from being put to rest.
        _board.Host.Run(4);
        View(item).Body.Kind = BodyKind.Dynamic;
        _board.Items.SetItemFlightExempt(item.Index, false);
        // It isn't woken again: the apple has to fall from where it hung once the body is dynamic
        // and the exemption has ended.
        _board.Host.Run(2);
        Assert.InRange(_board.Items.GetItemPosition(item.Index).Y, -0.05f, 0.3f);
    }

    [Fact]
    public void WithSeventyFiveAwakePhysicsTakesItEasier()
    {
        var physics = _board.Host.Part<PhysicsWorld>();
        _board.Add("apple", Vector3.UnitX);
        _board.Start();
        var usual = physics.FixedStep;
        // Reports wake-ups directly, so the count rises without any real bodies: 74 leave the
        // settings alone, the 75th changes them, and one item fewer restores them.
        for (var i = 0; i < 74; i++)
            _board.Items.OnPhysicsItemUnFrozen();
        Assert.Equal(usual, physics.FixedStep);
        _board.Items.OnPhysicsItemUnFrozen();
        Assert.Equal((0.033f, 4, 0), (physics.FixedStep, physics.SolverIterations, physics.VelocityIterations));
        _board.Items.OnPhysicsItemFrozen();
        Assert.Equal(usual, physics.FixedStep);
    }

    [Fact]
    public void TheWaveOfTheSizeBoosterShrinksWhatIsSeenNearby()
    {
        var near = _board.Add("crate", new Vector3(3, 0, 0));
        // Stands as close as the near crate, so its blocker is what spares it, whereas the third
        // crate is spared by its distance.
        var held = _board.Add("crate", new Vector3(0, 0, 3), item => item.BlockerDependencyGroupId = 2);
        var far = _board.Add("crate", new Vector3(9.5f, 0, 0));
        _board.Start();
        _board.Host.Run(0.3f);
        var size = View(near).GetWorldBounds().Size.Y;
        // Setting the value starts the wave. The recovery data must count the shrinking at once,
        // although the view still has its old size.
        _board.State.SizeIncreaseBoosterActive.Value = true;
        // The level is saved before the wave arrives.
        Assert.Equal((near.Index, 1), _board.Items.GetItemsRecoveryData().Select(static item => (item.Index, item.ShrunkAmount)).Single());
        _board.Host.Run(5);
        Assert.Equal((1, 0, 0), (near.ShrunkAmount, held.ShrunkAmount, far.ShrunkAmount));
        Assert.True(View(near).GetWorldBounds().Size.Y < size * 0.95f);
        // The crate shrinks towards the floor and not towards its centre, which would leave it
        // floating.
        Assert.InRange(View(near).GetWorldBounds().Min.Y, -0.05f, 0.05f);
    }

    /// <summary>
    /// A bonus level would wait for them until its time is up, and point at empty ground. If the level is resumed online, they are there.
    /// </summary>
    [Fact]
    public void GoldenTilesThatNobodySeesOfflineAreNotLookedForButKeepTheirPlaces()
    {
        // Has to be set before Start, where the level decides what the player can still look for.
        _board.IsOffline = true;
        _board.Add("GoldenTile", new Vector3(3, 0, 0));
        _board.Start();
        // State counts as empty although the tile was added to it, while the recovery data below
        // still carries its position.
        Assert.True(_board.State.IsEmpty);
        Assert.Equal(new Vector3(3, 0, 0), Assert.Single(_board.Items.GetItemsRecoveryData()).Position);
    }

    /// <summary>They only count if the player has swallowed them. The rest of the board celebrates.</summary>
    [Fact]
    public void AfterAWinGoldenTilesStay()
    {
        var (tile, crate) = (_board.Add("GoldenTile", new Vector3(4, 0, 3)), _board.Add("crate", new Vector3(-4, 0, 0)));
        _board.Start();
        _board.Host.Run(0.3f);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1.2f);
        _board.Host.Run(1);
        Assert.Empty(_swallowed);
        // Both views still exist; whether the mesh is enabled tells what the player sees.
        Assert.True(View(tile).SceneObject.Get<BoardMesh>()!.Enabled);
        Assert.False(View(crate).SceneObject.Get<BoardMesh>()!.Enabled);
    }

    /// <summary>It would seem to hang over the hole, which comes nearer.</summary>
    [Fact]
    public void AfterAWinThingsAtTheRimFallInWithoutAHop()
    {
        // With its centre 1 from the hole's and a hole radius of 1.63, the crate stands at the
        // rim.
        var crate = _board.Add("crate", new Vector3(1, 0, 0));
        _board.Start();
        _board.Host.Run(0.3f);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1.2f);
        // Checks early on purpose: a crate that hopped first would still be above the floor, even
        // if it fell in later.
        _board.Host.Run(0.2f);
        Assert.True(View(crate).Transform.Position.Y < -0.1f);
    }

    /// <summary>This doesn't apply to bombs, since the player would lose the level without seeing why.</summary>
    [Fact]
    public void ItemsThatFallThroughTheFloorAreSwallowed()
    {
        _board.Host.World.Add(HoleGameLowerBoundHandler.Create(25));
        var (crate, firework) = (_board.Add("crate", new Vector3(3, 0, 0)), _board.Add("firework", new Vector3(-3, 0, 0)));
        _board.Start();
        _board.Items.ActivatePhysics(crate.Index);
        _board.Items.ActivatePhysics(firework.Index);
        _board.Host.Run(0.3f);
        // Awake items on the floor must not be reported, so what follows is due to the depth
        // alone.
        Assert.Empty(_swallowed);
        // Moves the bodies straight below the floor, which spares the test a way through it.
        _board.Items.GetSpawnedItem(crate.Index)!.Body.Position = new Vector3(3, -80, 0);
        _board.Items.GetSpawnedItem(firework.Index)!.Body.Position = new Vector3(-3, -80, 0);
        _board.Host.Run(0.3f);
        // The firework sank just as deep but isn't reported, as it counts among the bombs.
        Assert.Equal([crate.Index], _swallowed);
    }

    /// <summary>Otherwise the load would move along beside the cart in the air.</summary>
    [Fact]
    public void ACartThatShrinksDropsItsLoad()
    {
        void Group(HoleGameLevelItemState item) => (item.IsGrouped, item.GroupId) = (true, 7);
        var (cart, load) = (_board.Add("cart", new Vector3(4, 0, 0), Group), _board.Add("mug", new Vector3(5.5f, 0.7f, 0), Group));
        _board.State.GroupIdToItemsMap = new() { [7] = [cart.Index, load.Index] };
        _board.Start();
        // Ties the mug to the cart by index, which has to happen once the level has started.
        _board.Items.SetItemOnCarrier(load.Index, true, cart.Index);
        _board.Host.Run(0.3f);
        _board.State.SizeIncreaseBoosterActive.Value = true;
        _board.Host.Run(3);
        // The mug began at 0.7 and nobody woke it here, so the shrinking cart must have let it go.
        Assert.InRange(_board.Items.GetItemPosition(load.Index).Y, -0.1f, 0.3f);
    }

    [Fact]
    public void OnlyWhatIsElsewhereIsKeptForABrokenOffLevel()
    {
        _board.Add("apple", new Vector3(1, 0, 1));
        var moved = _board.Add("apple", new Vector3(3, 2, 1));
        var gone = _board.Add("apple", new Vector3(5, 0, 1), item => item.Consumed = true);
        _board.Start();
        _board.Host.Run(0.3f);
        _board.Items.ActivatePhysics(moved.Index);
        _board.Host.Run(2);
        var kept = _board.Items.GetItemsRecoveryData();
        // The untouched apple is left out. The fallen one is kept for its new place, and the
        // consumed one so that it doesn't come back.
        Assert.Equal([(moved.Index, false), (gone.Index, true)], kept.Select(element => (element.Index, element.Consumed)));
        Assert.InRange(kept[0].Position.Y, -0.05f, 0.3f);
        // The second call hands out the same list object, refilled and not extended: the count
        // stays at 2 instead of growing to 4. Whoever needs an older result must copy it.
        Assert.Same(kept, _board.Items.GetItemsRecoveryData());
        Assert.Equal(2, kept.Count);
    }

    /// <summary>Golden tiles, for example, aren't in the level's file, so they must be saved.</summary>
    [Fact]
    public void RandomlyPlacedItemsAreSavedEvenIfUntouched()
    {
        _board.Add("apple", new Vector3(1, 0, 1));
        var strewn = _board.Add("apple", new Vector3(3, 0, 1), item => item.DiffersFromLevelFile = true);
        _board.Start();
        _board.Host.Run(0.3f);
        var kept = Assert.Single(_board.Items.GetItemsRecoveryData());
        // The cast cuts off decimals, which is harmless for an untouched item that still stands
        // exactly at 3.
        Assert.Equal((strewn.Index, 3), (kept.Index, (int)kept.Position.X));
        // The flag must survive the way back into an item state, or the next save of the resumed
        // level would leave the item out.
        Assert.True(HoleGameItemsUtilities.ConvertRecoveryElement(kept).DiffersFromLevelFile);
    }

    /// <summary>
    /// Counts what the calling thread allocates while the host runs; memory taken by other threads
    /// isn't included.
    /// </summary>
    private long BytesIn(float seconds)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        _board.Host.Run(seconds);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>
    /// Expects that the item has a view at the moment; for one that is culled or gone, use
    /// GetSpawnedItem and check for null.
    /// </summary>
    private HoleGameItemView View(HoleGameLevelItemState item) => _board.Items.GetSpawnedItem(item.Index)!;
    /// <summary>
    /// Keeps order and repeats, so tests can also notice an item that is reported twice.
    /// </summary>
    private void OnSwallowed(int index, string id) => _swallowed.Add(index);
}
