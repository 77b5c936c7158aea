/*
 * Builds the curtain's tree of scene objects, with one area for each module under a common root.
 * Wings, Cut and Moving each add an area, hide it through its canvas group and return the module
 * that will show it. Everything is built once and rests unseen until ActiveModule picks a module
 * to play.
 */
using Modules.UI.Curtain.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Screens;

public sealed partial class Curtain
{
    private readonly Canvas canvas = new();
    private readonly Image inputBlocker;
    private readonly List<CurtainModuleBase> curtains;
    private readonly CurtainModuleBase nelvoMasterCurtain;

    [Template("Curtain")]
    public Curtain()
    {
        var root = Area("Curtain");
        root.Add(canvas);
        var settings = new MovingTextureCurtainModuleSOs();
        // The order is the meaning of curtainType, since ActiveModule takes its absolute value
        // modulo the count: 0 is the wings, 1 and -1 the cut, 2 the moving pattern, 3 nothing, and
        // 4 the wings again. shouldCloseScreenOnCurtainClosed also relies on the places 2 and 3.
        curtains =
        [
            Wings(root),
            Cut(root),
            Moving(root, CurtainArt.Day, parts => new MovingTextureCurtainModule(settings, parts, CurtainArt.Rows, CurtainArt.Diagonals)),
            root.Add(new WithOutAnimationCurtainModule()),
        ];
        nelvoMasterCurtain = Moving(root, CurtainArt.Gold, parts => new NelvoMasterCurtainModule(settings, parts, CurtainArt.Crowns));
        inputBlocker = Area("InputBlocker").Add(new Image { Tint = Color.Clear });
        // The blocker is clear and comes after all modules, so it can take touches in front of
        // them without being seen.
        root.Add(inputBlocker.SceneObject).With(this);
    }

    private static ClassicalCurtainModule Wings(SceneObject root)
    {
        var (area, left, right) = (Area("Wings"), Wing("LeftWing", -0.5f), Wing("RightWing", 1));
        root.Add(area.Add(left.SceneObject).Add(right.SceneObject));
        return area.Add(new ClassicalCurtainModule(Hidden(area), left, right));
    }

    /// <summary>Half as wide as the screen, and just beside it.</summary>
    private static RectTransform Wing(string name, float from)
    {
        // Anchors are shares of the parent's width: -0.5 gives -0.5 to 0, left of the screen, and
        // 1 gives 1 to 1.5, right of it.
        var wing = Area(name);
        var rect = (RectTransform)wing.Transform;
        rect.AnchorMin = new(from, 0);
        rect.AnchorMax = new(from + 0.5f, 1);
        wing.Add(new Image { Sprite = CurtainArt.Cloth, Mode = ImageMode.Sliced });
        return rect;
    }

    private static CurtainWithSimplestWay Cut(SceneObject root)
    {
        var area = Area("Cut");
        area.Add(new Image { Sprite = CurtainArt.Day });
        root.Add(area);
        return area.Add(new CurtainWithSimplestWay(Hidden(area)));
    }

    private static T Moving<T>(SceneObject root, Sprite background, Func<MovingCurtainParts, T> create) where T : CurtainModuleBase
    {
        var (area, ground, cloth, pattern, logo) = (Area("Moving"), Area("Ground"), Area("Cloth"), Area("Pattern"), Area("Logo"));
        cloth.Add(new Image { Sprite = background });
        var texture = pattern.Add(new Image { Mode = ImageMode.Tiled });
        var hole = new CurtainHole(ground.Add(cloth).Add(pattern));
        // What is added later lies further in front: the rim behind the ground, the depth over it,
        // and the logo with the announced things on top. Cloth and pattern are inside the ground,
        // so one hole cuts both.
        root.Add(area.Add(hole.Mouth.Rim).Add(ground).Add(hole.Mouth.Depth).Add(logo.Add(hole.SceneObject)));
        return area.Add(create(new MovingCurtainParts(Hidden(area), texture, logo.Add(new CanvasGroup()), [hole.SceneObject], hole)));
    }

    /// <summary>
    /// Touches pass through the curtain's pictures; only the input blocker stops them.
    /// </summary>
    private static CanvasGroup Hidden(SceneObject area) => area.Add(new CanvasGroup { Alpha = 0, BlocksRaycasts = false });

    private static SceneObject Area(string name)
    {
        var rect = new RectTransform();
        rect.Stretch();
        return new SceneObject(name, rect);
    }
}
