using System.Numerics;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.Levels;

namespace Nelvora.Desktop;

/// <summary>Fixed scenes whose frames are measured.</summary>
internal static class Benches
{
    /// <summary>Over 500 things lie on it.</summary>
    private const string FullBoard = "level_20";
    private const int WarmUp = 120, Measured = 600;
    private const float Frame = 1 / 60f;

    /// <summary>"play" starts the game with a level of the gallery in its place.</summary>
    public static void Run(GameHost host, string name, Action<Func<SceneObject>> play)
    {
        if (TrickStages.Find(name == "board" ? FullBoard : name) is { } stage)
        {
            play(stage);
            WaitForLevel(host);
        }
        else
            host.World.Add(Open(name));
        var eachFrame = DragAround(host);
        var (board, canvas) = (host.Part<BoardRenderer>(), host.Part<CanvasRenderer>());
        var (meshTimes, triangles) = (new double[Measured], new int[Measured]);
        // Details that a slow machine leaves out would otherwise look like speed.
        board.Quality = board.Quality with { Coarsest = 1 };
        for (var i = 0; i < WarmUp; i++)
            Step();
        // The same happens behind the curtain before each level.
        ProcessMemory.CleanUp();
        using var meter = new FrameMeter(host);
        for (var i = 0; i < Measured; i++)
        {
            Step();
            meshTimes[i] = canvas.MeshTime.TotalMilliseconds;
            // A few frames also draw the shadows anew.
            triangles[i] = board.TrianglesDrawn;
        }
        Array.Sort(meshTimes);
        Array.Sort(triangles);
        Console.WriteLine($"{name}, {host.Window!.Size.X}x{host.Window.Size.Y}");
        Console.WriteLine(meter.Table(board.DrawCalls + canvas.Batch.DrawCalls, triangles[Measured / 2]));
        Console.WriteLine($"{"canvas meshes, ms",-24}{meshTimes[Measured / 2],12:F2}{meshTimes[Measured * 99 / 100],12:F2}");
        Console.WriteLine($"{"quads",-24}{canvas.Batch.QuadsDrawn,12}");

        void Step()
        {
            eachFrame();
            host.RunFrame(Frame);
        }
    }

    /// <summary>Reading files and waiting for the backend takes real time.</summary>
    private static void WaitForLevel(GameHost host)
    {
        var hasBegun = SpinWait.SpinUntil(() =>
        {
            host.RunFrame(Frame);
            return ServiceLocator.Get<ILevelRaycastDetectorController>()?.IsBlocked() == false
                && ServiceLocator.Get<IHoleGameController>()?.CurrentLevelState != null;
        }, TimeSpan.FromSeconds(60));
        if (!hasBegun)
            throw new TimeoutException("the level didn't begin");
    }

    private static SceneObject Open(string name) =>
        GalleryTour.Show(
            Samples.Find(name) ?? throw new BadInputException($"there is no bench \"{name}\": \"board\", a level or an entry of the gallery"));

    /// <summary>A finger that goes round and round leads a hole over its board; elsewhere it touches nothing.</summary>
    private static Action DragAround(GameHost host)
    {
        var (touch, frame) = (host.Part<TouchInput>(), 0);
        touch.ListensToWindow = false;
        var middle = host.Window!.Size * new Vector2(0.5f, 0.35f);
        return () =>
        {
            var (sin, cos) = MathF.SinCos(frame / 90 * 2.4f);
            if (frame++ == 0)
                touch.Press(middle);
            else if (frame % 90 == 1 || frame == 2)
                touch.MoveTo(middle + new Vector2(cos, sin) * 90);
        };
    }
}
