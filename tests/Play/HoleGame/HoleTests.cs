/*
 * Plays with the hole in a whole level and checks swallowing, growing, falling pictures, size
 * hints, the camera, pauses, powers and the magnet. Each test starts with the Picnic plan in a
 * HoleShow; some replace it through Show or ShowMeadow and must then use the new show's Hole and
 * State. Tests steer by Drag, or set ContentRoot's position and call SetPlayerPosition. Then they
 * run the host and read the result from the level's state, the board or the physics world. Sizes
 * are counted from 0, and most tests set PlayerLevel directly and give the hole time to grow.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class HoleTests : IDisposable
{
    /// <summary>
    /// Tests look up the tree and the flower by id with Single, so a second one of either would
    /// make them throw.
    /// </summary>
    private static readonly LevelPlan Picnic = LevelPlanFile.Parse("""
        goals strawberry donut
        map
        ....
        ....
        ....
        ....
        .@..
        ....
        ....
        drawing
        donut 3,2 block 3x8 every 0.3
        strawberry 1,2 block 8x14 every 0.24
        pear 1,5.5 block 8x6 every 0.24
        flower 0,0
        tree 1.5,0
        gift^2 3,0
        """);

    /// <summary>
    /// The pears lie around the bomb at 2,2's neighbours and give the magnet something to pull. In
    /// the level's state a bomb has the id BombBall, not the name written here.
    /// </summary>
    private static readonly LevelPlan Bombs = LevelPlanFile.Parse("""
        goals pear
        map
        .....
        .....
        .....
        .....
        ..@..
        .....
        drawing
        bomb 2,1 3,2
        pear 2,2 block 18x14 every 0.24
        """);

    private static readonly Vector2 Middle = new(225, 300);

    private readonly GameHost _host = new();
    private readonly HoleShow _show;

    public HoleTests()
    {
        // The parts are made known before the show is built and enters the world.
        GameParts.MakeKnown();
        ShownAlone.In(_host);
        _show = new HoleShow(Picnic);
        _host.World.Add(new SceneObject("level").With(_show));
    }

    private HoleGamePlayerView Hole => _show.Hole;
    private HoleGameLevelState State => _show.State;
    private BoardRenderer Board => _host.Part<BoardRenderer>();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void SwallowedThingsLetTheHoleGrow()
    {
        var (start, radius, gravity) = (Hole.PlayerPosition, Hole.HoleRadius, _host.Part<PhysicsWorld>().Gravity.Y);
        // Things less than 0.3 radii beside the hole's line and at most 9 ahead of it. The hole
        // travels 11, so it passes well beyond the last of them. Choosing by spawn position keeps
        // the list independent of how things shift later.
        var way = State.Items.Values
            .Where(item =>
                MathF.Abs(item.SpawnPosition.X - start.X) < 0.3f * radius && item.SpawnPosition.Z > start.Z && item.SpawnPosition.Z < start.Z + 9)
            .ToList();
        Drag(Vector2.UnitY);
        _host.RunUntil(() => Hole.PlayerPosition.Z > start.Z + 11);
        Release();
        // Gives the last things time to fall and the hole time to reach its new size, which the
        // board's radius is compared with.
        _host.Run(1.5f);
        Assert.NotEmpty(way);
        Assert.All(way, item => Assert.True(item.Consumed, $"{item.Id} at {item.SpawnPosition}"));
        Assert.True(State.PlayerLevel.Value > 0);
        Assert.True(Hole.HoleRadius > radius);
        Assert.Equal(Hole.HoleRadius, Board.HoleRadius, 0.01f);
        // Gravity grows by 6% with each size, so at level 2 it is 1.06 * 1.06 = 1.1236 times the
        // first value.
        Assert.Equal(gravity * MathF.Pow(1.06f, State.PlayerLevel.Value), _host.Part<PhysicsWorld>().Gravity.Y, 0.01f);
    }

    /// <summary>The hole's size is what players compare all things with.</summary>
    [Fact]
    public void ManyBitesDontLetTheHoleFlicker()
    {
        var growths = new List<float>();
        // Ends the breathing of a waiting hole, which moves the rim too and would be mixed up with
        // the growth from bites.
        Hole.SceneObject.GetInChildren<HoleShape>()!.IsWaiting = false;
        Drag(Vector2.UnitY);
        // The condition also collects the rim's growth at each check, until eleven things are
        // swallowed.
        _host.RunUntil(() =>
        {
            growths.Add(Board.RimGrowth);
            return State.Items.Values.Count(item => item.Consumed) > 10;
        });
        // Bites must be visible, but many in a row must not add up beyond 5%, and the rim must not
        // shrink below its size.
        Assert.InRange(growths.Max(), 0.01f, 0.05f);
        Assert.True(growths.Min() >= 0);
    }

    [Fact]
    public void TheRimOfAWaitingHoleComesToRestWithoutAJump()
    {
        _host.Run(1.2f);
        var breath = Board.RimGrowth;
        Hole.SceneObject.GetInChildren<HoleShape>()!.IsWaiting = false;
        _host.Run(0.01f);
        // Directly after the waiting ends, at least half of the breath is left. A rim that jumped
        // to its resting size would show 0 here.
        Assert.InRange(Board.RimGrowth, 0.5f * breath, breath);
        _host.Run(0.5f);
        Assert.Equal(0, Board.RimGrowth, 0.01f);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void ThePictureOfALargeThingFallsByItselfAndIsGone(bool isPaused)
    {
        _host.Run(0.1f);
        var tree = State.Items.Values.Single(item => item.Id == "tree");
        // The hole must have grown enough for the tree before it is put under it.
        State.PlayerLevel.Value = 4;
        _host.Run(0.1f);
        Hole.PlayerTouchMovement.ContentRoot!.Position = tree.SpawnPosition with { Y = 0 };
        Hole.SetPlayerPosition(Vector3.Zero);
        // Collects every fall ever seen, so a second picture of the same tree is noticed even if
        // the first is already gone.
        var falls = new HashSet<HeavyFall>();
        Assert.True(_host.RunUntil(() => Follow() > 0));
        if (isPaused)
        {
            // Interrupts the fall for half a second. It must go on afterwards with the same
            // picture and not begin a new one.
            SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(true);
            _host.Run(0.5f);
            SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(false);
        }
        // The count is never negative, so the first half is always true. It is there to call
        // Follow at each check, which records falls that exist only briefly.
        Assert.True(_host.RunUntil(() => Follow() >= 0 && tree.Consumed));
        _host.Run(0.5f);
        Assert.Equal(0, Follow());
        Assert.Single(falls);

        int Follow()
        {
            var present = _host.World.FindAll<HeavyFall>();
            falls.UnionWith(present);
            return present.Count;
        }
    }

    [Fact]
    public void AnItemThatIsntSwallowedAfterAllIsVisibleAgain()
    {
        _host.Run(0.1f);
        var tree = _host.World.FindAll<HoleGameItemView>().Find(static item => item.ItemId == "tree")!;
        tree.UnfreezeRigidbody();
        // Starts the fall by hand although the hole isn't under the tree. The fall hides the
        // tree's own mesh at once and has to show it again when the tree isn't swallowed.
        Hole.SceneObject.Add(new HeavyFall(tree, Hole.VisualHolder.Transform, Hole.HoleRadius, static _ => { }));
        Assert.False(tree.SceneObject.Get<BoardMesh>()!.Enabled);
        _host.Run(0.5f);
        Assert.True(tree.SceneObject.Get<BoardMesh>()!.Enabled);
    }

    [Fact]
    public void NothingLeansOverTheRimOfAHoleAtRestForLong()
    {
        _host.Run(0.1f);
        State.PlayerLevel.Value = 8;
        // Growing takes time, so the hole reaches its size before it is put among the
        // strawberries.
        _host.Run(1.5f);
        Hole.PlayerTouchMovement.ContentRoot!.Position = State.Items.Values.First(item => item.Id == "strawberry").SpawnPosition with { Y = 0 };
        Hole.SetPlayerPosition(Vector3.Zero);
        _host.Run(3);
        // Makes sure that the hole really was in the middle of things. With nothing swallowed, the
        // next check would say little.
        Assert.True(State.Items.Values.Count(item => item.Consumed) > 20);
        Assert.DoesNotContain(
            _host.World.FindAll<HoleGameItemView>(),
            item => item is { Consumed: false, ItemId: "strawberry" or "pear" or "donut" } && LeansOverRim(item.GetWorldBounds()));
    }

    [Fact]
    public void AThingThatDoesntFitShowsWhichSizeItNeeds()
    {
        _host.Run(0.1f);
        Hole.PlayerTouchMovement.ContentRoot!.Position = State.Items.Values.Single(item => item.Id == "flower").SpawnPosition with { Y = 0 };
        Hole.SetPlayerPosition(Vector3.Zero);
        _host.Run(1);
        // A hole of level 0 can't take the flower and shows the size 2 that it needs. At level 2
        // the flower falls and the hint is gone.
        Assert.Equal(2, Hole.FindCover()?.Size);
        State.PlayerLevel.Value = 2;
        _host.Run(3);
        Assert.Null(Hole.FindCover());
    }

    /// <summary>The order in which they have touched the hole doesn't matter.</summary>
    [Fact]
    public void OfSeveralThingsTheOneThatFitsFirstShowsItsSize()
    {
        _host.Run(0.1f);
        var (flower, tree) = (State.Items.Values.Single(item => item.Id == "flower"), State.Items.Values.Single(item => item.Id == "tree"));
        var items = _host.World.FindAll<HoleGameItemsView>()[0];
        Hole.PlayerTouchMovement.ContentRoot!.Position = flower.SpawnPosition with { Y = 0 };
        Hole.SetPlayerPosition(Vector3.Zero);
        _host.Run(0.5f);
        // Drops the tree onto the hole after the flower has been there for half a second. Without
        // an argument the flower, which fits sooner, stays the answer, while asking for the tree's
        // index still finds the tree.
        items.GetSpawnedItem(tree.Index)!.Body.Position = Hole.PlayerPosition + new Vector3(0, 0.5f, 0);
        _host.Run(0.1f);
        Assert.Equal(flower.Index, Hole.FindCover()?.ItemIndex);
        Assert.Equal(tree.Index, Hole.FindCover(tree.Index)?.ItemIndex);
    }

    /// <summary>
    /// The hole passes behind the thing, or in front of it, by this many of its radii. A tall thing in front of the hole seems to be over it.
    /// </summary>
    [Theory]
    [InlineData("lollipop", 0, 0.7f, true)]
    [InlineData("duck", 1, -0.7f, true)]
    [InlineData("duck", 1, 1.2f, false)]
    [InlineData("parasol", 4, 0.7f, true)]
    [InlineData("swirl", 5, 1.15f, true)]
    [InlineData("swirl", 5, -1.15f, false)]
    [InlineData("duck", 6, -1.05f, true)]
    [InlineData("duck", 6, -1.2f, false)]
    public void AFastHoleTakesWhatItSeemsToPassOver(string id, int size, float behind, bool falls)
    {
        // The meadow's goal is a cookie, so the drawing has to contain one beside the thing under
        // test.
        var show = ShowMeadow($"""
            {id} 4,2
            first cookie 0,5
            """);
        show.State.PlayerLevel.Value = size;
        _host.Run(1);
        var (hole, thing) = (show.Hole, show.State.Items.Values.Single(item => item.Id == id));
        // Measures from the middle of the thing's bounds, because that is what the hole seems to
        // pass over.
        var middle = _host.World.FindAll<HoleGameItemsView>()[0].GetItemBounds(thing.Index).Center with { Y = 0 };
        // Sweeps from 2.5 radii on one side to 2.5 on the other. A step of 0.055 radii in a
        // sixtieth of a second is 3.3 radii a second.
        for (var way = -2.5f; way < 2.5f; way += 0.055f)
        {
            hole.PlayerTouchMovement.ContentRoot!.Position = middle + new Vector3(way, 0, behind) * hole.HoleRadius;
            hole.SetPlayerPosition(Vector3.Zero);
            _host.Run(1 / 60f);
        }
        _host.Run(0.5f);
        Assert.Equal(falls, thing.Consumed);
    }

    /// <summary>A thing that tips into the hole and stays on the board feels like cheating, even if gifts that fall from around it push it.</summary>
    [Theory]
    [InlineData("parasol", 3)]
    [InlineData("igloo", 5)]
    [InlineData("carousel", 7)]
    public void WhatIsTooLargeNeverTipsNorFliesOff(string id, int size)
    {
        var show = ShowMeadow($"""
            {id} 4,4
            gift 4,4 ring 0.85 x10
            cookie 0,0
            """);
        var thing = show.State.Items.Values.Single(item => item.Id == id);
        var items = _host.World.FindAll<HoleGameItemsView>()[0];
        // The size is raised by experience, so that the points of swallowed gifts add to a
        // matching total.
        SignalBus.Get<HoleGameLightningPreBoosterActivatedSignal>().Invoke(HoleGameXpUtility.LevelToXp(size));
        _host.Run(1);
        // Crosses slowly, at one radius a second, so that the thing has time to tip. It is checked
        // after each step, since it could lean and stand up again.
        for (var way = -2f; way < 2; way += 0.05f)
        {
            show.Hole.PlayerTouchMovement.ContentRoot!.Position =
                thing.SpawnPosition with { Y = 0, Z = thing.SpawnPosition.Z + way * show.Hole.HoleRadius };
            show.Hole.SetPlayerPosition(Vector3.Zero);
            _host.Run(0.05f);
            // An up vector above 0.99 allows a tilt of about 8 degrees.
            Assert.True(items.GetSpawnedItem(thing.Index)!.Transform.Up.Y > 0.99f, $"tips at {way}");
        }
        // If the gifts had made the hole grow, the thing might rightly fit, and the test would
        // show nothing.
        Assert.Equal(size, show.State.PlayerLevel.Value);
        Assert.False(thing.Consumed);
        Assert.InRange(Vector3.Distance(items.GetItemPosition(thing.Index), thing.SpawnPosition), 0, 4 * show.Hole.HoleRadius);
    }

    [Fact]
    public void AsManyItemsAreAwakeAsTheBoardCounts()
    {
        var items = _host.World.FindAll<HoleGameItemsView>()[0];
        // A thing of the same kind as the nearest one, placed 2.5 ahead of the hole. It is added
        // to the state and then to the view, as one that joins a running level.
        var late = new HoleGameLevelItemState(
            State.Items.Values.MinBy(Distance)!.Id, Hole.PlayerPosition + new Vector3(0, 0, 2.5f),
            Vector3.Zero, 1, false, -1, -1, 0, false);
        State.AddItem(late);
        items.AddDynamicItem(late);
        _host.Run(6);
        Drag(Vector2.UnitY);
        Assert.True(_host.RunUntil(() => late.Consumed));
        _host.Run(1);
        // The view keeps its own count of awake things. Counting them afresh reveals a late thing
        // that was added to it or taken off it wrongly.
        Assert.Equal(_host.World.FindAll<HoleGameItemView>().Count(item => item.IsPhysicsActive), items.ActivePhysicItemCount);
    }

    [Fact]
    public void TheCameraComesBackToWhoMovesBetweenTwoLessons()
    {
        SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Invoke("");
        // Sends the camera far away without waiting for it; the host's run moves it. When the
        // lessons are completed it has to return to the hole by itself.
        Hole.CameraFollow.LookAtObject(new Vector3(50, 0, 50), 0.1f, Ease.Linear).Forget();
        _host.Run(1);
        SignalBus.Get<HoleGameBlockerTutorialsCompletedSignal>().Invoke(false);
        _host.Run(2);
        Assert.True(Vector3.Distance(Board.Camera.Target, Hole.PlayerPosition) < 5, $"{Board.Camera.Target}");
    }

    [Fact]
    public void TheFirstHoleIsASixthOfThePictureOnceItMoves()
    {
        // A tenth of the joystick's reach is enough to count as moving. The level must still be 0
        // afterwards, because growing would change the measured share.
        Drag(new Vector2(0.1f, 0));
        _host.Run(1.2f);
        Assert.Equal(0, State.PlayerLevel.Value);
        Assert.Equal(1 / 6f, 2 * Board.HoleRadius / Board.Camera.Width, 0.01f);
    }

    [Fact]
    public void AShrunkHoleKeepsItsNumberAndGrowsBack()
    {
        State.PlayerLevel.Value = 3;
        // The hole first swallows the things that it has grown over.
        _host.Run(3);
        // Swallowing may have raised the level above 3, so it is read only now.
        var (radius, level) = (Board.HoleRadius, State.PlayerLevel.Value);
        // The power is active in the state before the signal announces it, and is switched off in
        // the same order below.
        State.ActivePowers[HoleGameItemPowerType.SizeDecrease] = new BindableProperty<bool> { Value = true };
        SignalBus.Get<PowerItemStartedSignal>().Invoke(HoleGameItemPowerType.SizeDecrease);
        _host.Run(1.5f);
        // The radius shrinks by two levels, but the number stays. At level 3 the hole is as large
        // as at level 1 and still says Size 4.
        Assert.Equal(Hole.GetHoleRadius(level - 2), Board.HoleRadius, 0.01f);
        Assert.Equal($"Size {level + 1}", Hole.SceneObject.GetInChildren<Text>()!.Value);
        State.ActivePowers[HoleGameItemPowerType.SizeDecrease].Value = false;
        SignalBus.Get<PowerItemEndedSignal>().Invoke(HoleGameItemPowerType.SizeDecrease);
        _host.Run(1.5f);
        Assert.Equal(radius, Board.HoleRadius, 0.01f);
    }

    [Fact]
    public void TheHoleMovesAgainOnlyWhenEveryPauseIsOver()
    {
        // Pauses are counted: after two pauses, one continue isn't enough.
        SignalBus.Get<LevelPauseSignal>().Invoke();
        SignalBus.Get<LevelPauseSignal>().Invoke();
        SignalBus.Get<LevelContinueSignal>().Invoke();
        Assert.False(Hole.PlayerTouchMovement.Enabled);
        SignalBus.Get<LevelContinueSignal>().Invoke();
        // One continue more than there were pauses. It must not be saved up, or the next pause
        // would have no effect.
        SignalBus.Get<LevelContinueSignal>().Invoke();
        Assert.True(Hole.PlayerTouchMovement.Enabled);
        SignalBus.Get<LevelPauseSignal>().Invoke();
        Assert.False(Hole.PlayerTouchMovement.Enabled);
    }

    [Fact]
    public void TheMagnetPullsThingsAroundTheHole()
    {
        // Things under the hole at the start are swallowed first, so that they aren't credited to
        // the magnet.
        _host.Run(2);
        var before = State.Items.Values.Count(item => item.Consumed);
        State.MagnetBoosterActive.Value = true;
        _host.Run(3);
        Assert.True(State.Items.Values.Count(item => item.Consumed) >= before + 8);
        State.MagnetBoosterActive.Value = false;
        // Things already on their way into the hole may still fall. After this second the count
        // must stand still.
        _host.Run(1);
        before = State.Items.Values.Count(item => item.Consumed);
        _host.Run(3);
        Assert.Equal(before, State.Items.Values.Count(item => item.Consumed));
    }

    [Fact]
    public void PulledThingsDontPushBombsIntoTheHole()
    {
        var show = Show(Bombs);
        var bomb = show.State.Items.Values.Last(item => item.Id == "BombBall");
        show.State.PlayerLevel.Value = 5;
        // Puts the hole so that the bomb lies 2 units beyond its rim, within the stream of pulled
        // pears.
        show.Hole.PlayerTouchMovement.ContentRoot!.Position = bomb.SpawnPosition with { Y = 0, Z = bomb.SpawnPosition.Z - show.Hole.HoleRadius - 2 };
        show.Hole.SetPlayerPosition(Vector3.Zero);
        show.State.MagnetBoosterActive.Value = true;
        _host.Run(3);
        Assert.False(bomb.Consumed);
        // Proves that the magnet was at work, since an idle one would spare the bomb too.
        Assert.True(show.State.Items.Values.Count(item => item.Consumed) >= 8);
    }

    [Fact]
    public void ThingsStayInPlaceWhenTheMagnetEnds()
    {
        _host.Run(2);
        State.MagnetBoosterActive.Value = true;
        HoleGameItemView? item = null;
        var place = Vector3.Zero;
        // Waits for one that is on its way over the floor.
        _host.RunUntil(() =>
        {
            // A thing on its way is dynamic, more than two radii from the hole, and has a body
            // that is ahead of its drawn place. Without the distance, one that is already falling
            // in could be picked.
            item = _host.World.FindAll<HoleGameItemView>().Find(view => !view.Consumed && view.Body.Kind == BodyKind.Dynamic
                && Vector3.Distance(view.Body.Position, Hole.PlayerPosition) > 2 * Hole.HoleRadius && view.Body.Position != view.Transform.Position);
            return item != null;
        });
        State.MagnetBoosterActive.Value = false;
        _host.Run(0.1f);
        // Measured a moment after the end, so that the release itself is over. From then on the
        // thing may drift half a unit at most.
        place = item!.Body.Position;
        _host.Run(0.5f);
        Assert.InRange(Vector3.Distance(place, item.Body.Position), 0, 0.5f);
    }

    [Fact]
    public void AWallKnocksAnItemBack()
    {
        var (wall, item) = (new SceneObject("wall"), _host.World.FindAll<HoleGameItemView>()[0]);
        wall.Add(new BodyView(body =>
        {
            body.Kind = BodyKind.Static;
            body.Add(new Collider(new ColliderShape.Box(new Vector3(1, 8, 40))) { Layer = BoardLayers.HoleGameLevelBounds });
        }));
        wall.Add(new HoleGameWallBounciness());
        wall.Transform.Position = new Vector3(60, 0, 0);
        _host.World.Add(wall);
        (item.Body.Position, item.Body.UsesGravity) = (new Vector3(58, 1, 0), false);
        // Gravity is off and the thing is awake, so it flies straight from 58 to the wall's face
        // at 59.5.
        item.UnfreezeRigidbody();
        item.Body.Velocity = new Vector3(6, 0, 0);
        // Steps the physics alone and stops as soon as the speed has turned. So the knock is
        // measured before anything else slows the thing down; it returns half of the speed of 6.
        for (var i = 0; i < 60 && item.Body.Velocity.X > 0; i++)
            _host.Part<PhysicsWorld>().Step();
        Assert.Equal(-3, item.Body.Velocity.X, 0.2f);
    }

    /// <summary>Shows a wide meadow with these things in place of the picnic.</summary>
    private HoleShow ShowMeadow(string drawing) => Show(LevelPlanFile.Parse($"""
        goals cookie
        map
        .........
        .........
        .........
        .........
        .........
        .........
        .........
        ....@....
        drawing
        {drawing}
        """));

    /// <summary>
    /// Replaces the picnic. The old level is destroyed and a moment passes before the new one
    /// enters, because tests take the first HoleGameItemsView in the world and must not get the old
    /// one. After this, the members Hole and State still belong to the picnic.
    /// </summary>
    private HoleShow Show(LevelPlan plan)
    {
        _show.SceneObject.Destroy();
        _host.Run(0.1f);
        var show = new HoleShow(plan);
        _host.World.Add(new SceneObject("level").With(show));
        _host.Run(0.3f);
        return show;
    }

    /// <summary>
    /// True if the middle of the box is outside the hole but its nearest point is more than 0.1
    /// inside the rim, both seen from above. With a radius of 2, a box from 1.8 to 2.8 leans over;
    /// one from 1.95 on doesn't.
    /// </summary>
    private bool LeansOverRim(Bounds box)
    {
        var (hole, radius) = (Hole.PlayerPosition with { Y = 0 }, Hole.HoleRadius);
        return Vector3.Distance(box.Center with { Y = 0 }, hole) > radius
            && Vector3.Distance(Vector3.Clamp(hole, box.Min, box.Max) with { Y = 0 }, hole) < radius - 0.1f;
    }

    private float Distance(HoleGameLevelItemState item) => Vector3.Distance(item.SpawnPosition, Hole.PlayerPosition);

    /// <summary>
    /// A way of length 1 is the joystick's reach, half its width, converted from the canvas's
    /// design height to the screen. The finger stays down until Release.
    /// </summary>
    private void Drag(Vector2 way)
    {
        var touch = _host.Part<TouchInput>();
        touch.Press(Middle);
        _host.Run(0.05f);
        touch.MoveTo(
            Middle
            + way * (Hole.PlayerTouchMovement.Joystick!.Rect.Size.X / 2 * _host.Part<CanvasRenderer>().ScreenSize.Y / CanvasRenderer.DesignHeight));
        _host.Run(0.05f);
    }

    private void Release() => _host.Part<TouchInput>().Release(Middle);
}
