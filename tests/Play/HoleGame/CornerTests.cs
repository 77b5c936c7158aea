/*
 * Checks in a running GameHost that the hole can swallow things that lie right at the shore. A
 * test parses a level plan, shows it as a HoleShow, sets the hole's size through the player level,
 * puts the hole some way off and steers it with a simulated finger. Drag leaves the finger down,
 * so the hole keeps moving while the host runs on. An item counts as reached once it is consumed.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class CornerTests : IDisposable
{
    private static readonly Vector2 Middle = new(225, 300);

    private readonly GameHost _host = new();

    public CornerTests()
    {
        GameParts.MakeKnown();
        ShownAlone.In(_host);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>The hole comes along one shore, along the other, and across the board.</summary>
    [Theory, InlineData(0), InlineData(5), InlineData(13)]
    public void TheHoleGetsWhatLiesInACorner(int size)
    {
        // The level is built anew for each direction, because the strawberries are swallowed on
        // the way.
        foreach (var (right, far) in ((int, int)[])[(1, 0), (0, 1), (1, 1)])
        {
            var show = new HoleShow(LevelPlanFile.Parse($"""
                goals pear
                map
                ......
                ......
                ......
                ...@..
                ......
                ......
                ......
                drawing
                strawberry -0.36,-0.36 5.36,-0.36 -0.36,6.36 5.36,6.36
                pear 2.5,1
                """));
            _host.World.Add(new SceneObject("level").With(show));
            _host.Run(0.2f);
            show.State.PlayerLevel.Value = size;
            _host.Run(1);
            var (hole, corners) = (show.Hole, show.State.Items.Values.Where(static item => item.Id == "strawberry").ToList());
            Assert.Equal(4, corners.Count);
            // The first and the last strawberry are drawn in opposite corners, so half their sum
            // is the middle of the board. The signs below then tell which way leads to a corner.
            var middle = (corners[0].SpawnPosition + corners[3].SpawnPosition) / 2;
            foreach (var item in corners)
            {
                var way = new Vector2(right * MathF.Sign(item.SpawnPosition.X - middle.X), far * MathF.Sign(item.SpawnPosition.Z - middle.Z));
                // The hole starts three radii back from the item, against the way it will go. For
                // 1,1 that is three radii on both axes, about 4.2 in all. The level has to be set
                // and run before this, since the radius depends on it.
                hole.PlayerTouchMovement.ContentRoot!.Position = item.SpawnPosition with { Y = 0 }
                    - new Vector3(way.X, 0, way.Y) * (3 * hole.HoleRadius);
                hole.SetPlayerPosition(Vector3.Zero);
                Drag(hole, way);
                _host.Run(2);
                _host.Part<TouchInput>().Release(Middle);
                _host.Run(0.5f);
                Assert.True(
                    item.Consumed,
                    $"strawberry at {item.SpawnPosition}, hole with a radius of {hole.HoleRadius} at {hole.PlayerPosition}");
            }
            show.SceneObject.Destroy();
            _host.Run(0.1f);
        }
    }

    /// <summary>
    /// On a shore like stairs, and beside a bay: the hole would slide on past the thing, since the finger doesn't point exactly at it.
    /// </summary>
    [Theory]
    [InlineData("strawberry", 0.64f, 0.64f, 5, 2.2f, 1.3f, -1, 0)]
    [InlineData("strawberry", 0.64f, 0.64f, 5, 1.3f, 2.2f, 0, 1)]
    [InlineData("strawberry", 0.64f, 0.64f, 5, 4, 4, -1, 1)]
    public void WhoeverSteersToAThingAtTheShoreGetsIt(
        string thing, float column, float row, int size, float fromColumn, float fromRow, float right, float far)
    {
        // Invariant keeps the point in 0.64. A culture that writes a comma there would break the
        // place, whose column and row are themselves parted by a comma.
        var show = new HoleShow(LevelPlanFile.Parse(FormattableString.Invariant($"""
            goals pear
            map
              ......
             .......
            ........
            ........
            ....@...
            ........
            ........
            ........
             .......
            ........
            drawing
            {thing} {column},{row}
            pear 3,5
            """)));
        _host.World.Add(new SceneObject("level").With(show));
        _host.Run(0.2f);
        show.State.PlayerLevel.Value = size;
        _host.Run(1);
        var (hole, item) = (show.Hole, show.State.Items.Values.Single(item => item.Id == thing));
        // Rows run against Z, while columns run along X. In the first case the hole starts 1.56
        // cells to the right of the strawberry and 0.66 cells nearer, and is then steered straight
        // to the left, so the finger alone would lead it past.
        hole.PlayerTouchMovement.ContentRoot!.Position = item.SpawnPosition with { Y = 0 }
            + new Vector3(fromColumn - column, 0, row - fromRow) * ModularSurfaceConst.UnitSize;
        hole.SetPlayerPosition(Vector3.Zero);
        Drag(hole, new Vector2(right, far));
        _host.Run(3);
        Assert.True(item.Consumed, $"{thing} at {item.SpawnPosition}, hole at {hole.PlayerPosition}");
    }

    private void Drag(HoleGamePlayerView hole, Vector2 way)
    {
        var touch = _host.Part<TouchInput>();
        touch.Press(Middle);
        _host.Run(0.05f);
        // Half the joystick's width is in design units and is scaled to the screen's height. With
        // a joystick 200 wide on a screen half as high as the design, the finger moves 100 * 0.5 =
        // 50 for a way of length 1.
        touch.MoveTo(
            Middle
            + way * (hole.PlayerTouchMovement.Joystick!.Rect.Size.X / 2 * _host.Part<CanvasRenderer>().ScreenSize.Y / CanvasRenderer.DesignHeight));
        _host.Run(0.05f);
    }
}
