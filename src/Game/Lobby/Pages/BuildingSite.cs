using Levels;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;
using SkiaSharp;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>
/// Stands on an area's island where won levels will bring a building. Whoever taps it hears that work goes on, and reads what brings it forward.
/// </summary>
public static class BuildingSite
{
    private const string HowToBuild = "Win levels to build it!", LevelsLeft = "Win {0:# more level|# more levels} to build it!";

    /// <summary>A wall's height before the first win, and what the wins until the building stands add to it, as shares of its full height.</summary>
    private const float FirstRows = 0.65f, WonRows = 0.52f;

    private static readonly Vector2 HandlesEnd = new(0.88f, 0.1f);

    /// <summary>A bed of earth with the first part of a building between poles.</summary>
    /// <param name="built">The size of the part that is there before the last win.</param>
    /// <param name="waiting">A part for later, which leans there.</param>
    public static SceneObject Plot(float size, float x, float y, SceneObject building, Vector2 built, SceneObject? waiting = null)
    {
        var (height, ground) = (Placing.RectOf(building).SizeDelta.Y, -size * 0.24f);
        var (foot, scaffold) = (Group(built.X, built.Y, building), Group(0, 0));
        foot.Add(new Mask());
        var wall = Group(0, 0, foot, scaffold).At(0, 0);
        var (dust, hammer) = (Group(0, 0).At(0, ground + built.Y), Icon("hammer", 104).SceneObject);
        Placing.RectOf(hammer).Pivot = HandlesEnd;
        hammer.At(built.X / 2 - 16, ground + built.Y + 10).Turn(-30).Off();
        var plot = Group(size, size, Icon("islandPlot", size).At(0, 0), dust, wall).At(x, y);
        if (waiting != null)
            plot.Add(waiting);
        plot.Add(Touchable(Icon("buildingSign", 60).At(-built.X / 2 - 14, ground + 12).SceneObject));
        plot.Add(hammer);
        var puffs = Array.ConvertAll(Puffs(built.X * 0.7f), dust.Add);
        ScenarioBase knocking = [.. Knocking(hammer, wall, puffs), Pause(0.2f), Fade(hammer, 0, 0.16f), Hide(hammer)];
        var site = Pressable(plot, "buildingSite", () =>
        {
            if (hammer.Active)
                return;
            knocking.ExecuteSafe();
            // None are left while it is just about to be built.
            if (plot.GetInParents<ContentBlockBackgroundView>()?.LevelsUntilBuilt(plot) is > 0 and var levels)
                SignalBus.Get<ShowTooltipSignal>().Invoke(new(
                    new AddressableAsset(GenericTextTooltip.Address),
                    new GenericTextTooltipData(Placing.RectOf(plot), HowToBuild, LevelsLeft, dynamicParams: levels)));
        }).SceneObject;
        site.Add(new BuildingWork(Knocking(hammer, wall, puffs), Raise, knocking));
        Raise(0);
        return site;

        void Raise(float won)
        {
            var size = built with { Y = MathF.Round(built.Y * (FirstRows + WonRows * won)) };
            Placing.RectOf(foot).SizeDelta = size;
            foot.At(0, ground + size.Y / 2);
            building.At(0, (height - size.Y) / 2);
            while (scaffold.ChildCount > 0)
                scaffold.Child(0).DestroyNow();
            scaffold.Add(Scaffold(size).At(0, ground + size.Y / 2));
        }
    }

    private static BaseCommand[] Knocking(SceneObject hammer, SceneObject wall, ParticleSystem[] dust)
    {
        return [Pop(hammer, 0.16f), .. Knock(), .. Knock()];

        BaseCommand[] Knock() =>
        [
            Turn(hammer, -20, 0.12f), Turn(hammer, 75, 0.09f), Sound(SoundFxType.BoxWiggleCreate),
            Call(() => Array.ForEach(dust, static puff => puff.Play())),
            Meanwhile(Wiggle(wall, 3)), Turn(hammer, -55, 0.16f),
        ];
    }

    /// <summary>Two poles, and a plank over the wall's upper edge.</summary>
    private static SceneObject Scaffold(Vector2 wall)
    {
        const float above = 46, beside = 18, pole = 11;
        var size = new Vector2(wall.X + 2 * beside, wall.Y + above);
        return Group(0, 0, Layer(GameHost.Current.Part<SpriteAtlas>().Bake($"scaffold {wall}", size, 4, default, canvas =>
        {
            foreach (var left in (float[])[beside / 2, size.X - beside / 2 - pole])
                Timber(canvas, left, 0, pole, size.Y);
            Timber(canvas, 0, above - 8, size.X, 15);
        }), size.X, size.Y).At(0, above / 2));

        static void Timber(SKCanvas canvas, float left, float top, float width, float height)
        {
            canvas.Round(left, top, left + width, top + height, 3, Paints.Down(top, top + height, Color.Hex("FFD99A"), Color.Hex("D08E4C")));
            canvas.Round(left, top, left + width, top + height, 3, Paints.Line(Color.Hex("5A2E12"), 4));
        }
    }
}
