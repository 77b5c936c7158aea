using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>A round hole that stays ashore leaves a piece of land free in each corner.</summary>
public sealed class CornerTests : IDisposable
{
    private static readonly Vector2 Middle = new(225, 300);

    private readonly GameHost _host = new();

    public CornerTests() => GameParts.MakeKnown();

    public void Dispose() => _host.Dispose();

    /// <summary>The hole comes along one shore, along the other, and across the board. A small one reaches bombs in corners by itself.</summary>
    [Theory, InlineData("strawberry", 0), InlineData("strawberry", 5), InlineData("strawberry", 13), InlineData("bomb", 13)]
    public void TheHoleGetsWhatLiesInACornerButNoBomb(string thing, int size)
    {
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
                {thing} -0.36,-0.36 5.36,-0.36 -0.36,6.36 5.36,6.36
                pear 2.5,1
                """));
            _host.World.Add(new SceneObject("level").With(show));
            _host.Run(0.2f);
            show.State.PlayerLevel.Value = size;
            _host.Run(1);
            var (hole, corners) = (show.Hole, show.State.Items.Values.Where(static item => item.Id is "strawberry" or "BombBall").ToList());
            Assert.Equal(4, corners.Count);
            var middle = (corners[0].SpawnPosition + corners[3].SpawnPosition) / 2;
            foreach (var item in corners)
            {
                var way = new Vector2(right * MathF.Sign(item.SpawnPosition.X - middle.X), far * MathF.Sign(item.SpawnPosition.Z - middle.Z));
                hole.PlayerTouchMovement.ContentRoot!.Position = item.SpawnPosition with { Y = 0 }
                    - new Vector3(way.X, 0, way.Y) * (3 * hole.HoleRadius);
                hole.SetPlayerPosition(Vector3.Zero);
                Drag(hole, way);
                _host.Run(2);
                _host.Part<TouchInput>().Release(Middle);
                _host.Run(0.5f);
                Assert.True(
                    item.Consumed == (thing != "bomb"),
                    $"{thing} at {item.SpawnPosition}, hole with a radius of {hole.HoleRadius} at {hole.PlayerPosition}");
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
    [InlineData("van", 1.25f, 9.05f, 7, 2.6f, 8.4f, -1, 0.2f)]
    public void WhoeverSteersToAThingAtTheShoreGetsIt(
        string thing, float column, float row, int size, float fromColumn, float fromRow, float right, float far)
    {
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
        hole.PlayerTouchMovement.ContentRoot!.Position = item.SpawnPosition with { Y = 0 }
            + new Vector3(fromColumn - column, 0, row - fromRow) * ModularSurfaceConst.UnitSize;
        hole.SetPlayerPosition(Vector3.Zero);
        Drag(hole, new Vector2(right, far));
        _host.Run(3);
        Assert.True(item.Consumed, $"{thing} at {item.SpawnPosition}, hole at {hole.PlayerPosition}");
    }

    /// <summary>
    /// A push in one direction leads around what a player would simply go around, but not away from a long shore, and not if it is short.
    /// </summary>
    [Theory]
    [InlineData("  ....|  ....|......|......|......|...@..", 10, 1.2f, 2.5f, 0, 1, 2.4f, 0.5f)]
    [InlineData("......|......|...   |..... |......|...@..", 10, 2.4f, 1.5f, 1, -1, 4.5f, 4.5f)] // Stairs.
    [InlineData(" .....|......| .....| .....| .....|...@..", 8, 0.5f, 1, 0, -1, 1.5f, 5)] // Out of a notch.
    [InlineData("....  |....  | ...  |......|......|...@..", 1, 0, 1, -0.4f, -0.9f, 0.4f, 4.9f, 5)] // Out of a bay.
    [InlineData("..    |...   | ...  |  ....|......|...@..", 8, 0.5f, 0.5f, 0, -1, 2.5f, 4.5f)] // Down stairs as wide as the hole.
    [InlineData("......|......|......|......|......|...@..", 5, 2.5f, 0.5f, 0, 1, 2.5f, 0.2f)] // A long shore.
    [InlineData("  ....|  ....|......|......|......|...@..", 0, 1, 1.8f, 0, 1, 1, 1.8f, 0.15f, 0.1f)]
    public void AHoleGoesAroundWhatIsInItsWay(
        string map, int size, float column, float row, float right, float far,
        float toColumn, float toRow, float seconds = 3, float tolerance = 0.8f)
    {
        var show = new HoleShow(LevelPlanFile.Parse($"goals pear\nmap\n{map.Replace('|', '\n')}\ndrawing\npear 5,5\n"));
        _host.World.Add(new SceneObject("level").With(show));
        _host.Run(0.2f);
        show.State.PlayerLevel.Value = size;
        _host.Run(1);
        var (hole, pear) = (
            show.Hole,
            show.State.Items.Values.First(static item => item.Id.Equals("pear", StringComparison.OrdinalIgnoreCase)).SpawnPosition with { Y = 0 });
        hole.PlayerTouchMovement.ContentRoot!.Position = pear + new Vector3(column - 5, 0, 5 - row) * ModularSurfaceConst.UnitSize;
        hole.SetPlayerPosition(Vector3.Zero);
        Drag(hole, new Vector2(right, far));
        _host.Run(seconds);
        var place = (hole.PlayerPosition - pear) / ModularSurfaceConst.UnitSize;
        Assert.True(
            Vector2.Distance(new Vector2(place.X + 5, 5 - place.Z), new Vector2(toColumn, toRow)) < tolerance,
            $"column {place.X + 5}, row {5 - place.Z}, radius {hole.HoleRadius / ModularSurfaceConst.UnitSize}");
    }

    private void Drag(HoleGamePlayerView hole, Vector2 way)
    {
        var touch = _host.Part<TouchInput>();
        touch.Press(Middle);
        _host.Run(0.05f);
        touch.MoveTo(
            Middle
            + way * (hole.PlayerTouchMovement.Joystick!.Rect.Size.X / 2 * _host.Part<CanvasRenderer>().ScreenSize.Y / CanvasRenderer.DesignHeight));
        _host.Run(0.05f);
    }
}
