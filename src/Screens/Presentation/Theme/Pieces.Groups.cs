using Nelvora.Core.Views;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>How much a <see cref="Shade"/> hides of what lies behind a popup.</summary>
    public static float Darkness => UiAnimationCurveData.Default.BackGroundAlpha;

    private const float ShadeSeconds = 0.2f, WidestSides = 1320;
    private static readonly Color ShadeColor = Color.Hex("211A60");

    /// <summary>The root of a view: as large as the window, with a canvas of its own.</summary>
    public static SceneObject Screen(params ReadOnlySpan<SceneObject> parts)
    {
        var root = Group(0, 0, parts).Fill();
        root.Add(new Canvas());
        return root;
    }

    public static SceneObject Group(float width, float height, params ReadOnlySpan<SceneObject> parts)
    {
        var group = new SceneObject("", new RectTransform { SizeDelta = new Vector2(width, height) });
        foreach (var part in parts)
            group.Add(part);
        return group;
    }

    /// <summary>Holds parts at the sides of the window. In a wide window, they stay near the middle.</summary>
    public static SceneObject Sides(params ReadOnlySpan<SceneObject> parts)
    {
        var sides = Group(0, 0, parts).Fill();
        Placing.RectOf(sides).Widest = WidestSides;
        return sides;
    }

    /// <summary>Takes the size of what stands in it.</summary>
    public static SceneObject Column(float gap, params ReadOnlySpan<SceneObject> parts) => Line(Flow.Column, gap, parts);

    /// <summary>Takes the size of what stands in it.</summary>
    public static SceneObject Row(float gap, params ReadOnlySpan<SceneObject> parts) => Line(Flow.Row, gap, parts);

    /// <summary>Can't be seen, but keeps touches from what lies behind.</summary>
    public static SceneObject Glass() => Touchable(Group(0, 0).Fill());

    /// <summary>Darkens what lies behind and keeps touches from it.</summary>
    public static Image Shade()
    {
        var shade = new SceneObject("shade", new RectTransform { MotionAlpha = Darkness }).Fill();
        shade.Add(new PopupMark());
        return shade.Add(new Image { Tint = ShadeColor, RaycastTarget = true });
    }

    /// <summary>The plain background of a page. It keeps touches from what lies behind.</summary>
    public static SceneObject PageGround(Color color)
    {
        var ground = Group(0, 0).Fill();
        ground.Add(new Image { Tint = color, RaycastTarget = true });
        return ground;
    }

    /// <summary>Whether the part is the shade behind a popup. Parts beside a shade are a popup, and no page of their own.</summary>
    public static bool IsShade(SceneObject part) => part.Get<PopupMark>() != null;

    private static SceneObject OnGround(Look? look, SceneObject plate)
    {
        plate.Add(new Ground(look));
        return plate;
    }

    private static SceneObject Line(Flow flow, float gap, ReadOnlySpan<SceneObject> parts)
    {
        var line = Group(0, 0, parts);
        line.Add(new LayoutGroup { Flow = flow, Gap = new Vector2(gap), FitsWidth = true, FitsHeight = true });
        return line;
    }

    /// <summary>A group on a plate.</summary>
    internal static SceneObject Plate(Sprite sprite, float width, float height, params ReadOnlySpan<SceneObject> parts)
    {
        var plate = Group(width, height, parts);
        plate.Add(new Image { Sprite = sprite, Mode = ImageMode.Sliced });
        return plate;
    }

    /// <summary>On a shade: it comes softly.</summary>
    private sealed class PopupMark : Component
    {
        protected override void OnEnable() => PartMotion.Of(SceneObject).Alpha(Darkness, ShadeSeconds).From(0).Ease(Ease.OutCubic);
    }
}
