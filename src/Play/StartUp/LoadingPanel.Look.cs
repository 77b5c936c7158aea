/*
 * Builds the loading panel's picture: a splash with the game's name, the bar and the player's id,
 * and three toys floating over a hole. The constructor fills the fields that the rest of the class
 * animates, the bar during loading and the toys and the hole when the panel goes away.
 */
using Modules.UI.Curtain.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Settings;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens;

public sealed partial class LoadingPanel
{
    /// <summary>
    /// Used for the hole and for the toys' group, so that both shift together.
    /// </summary>
    private const float HolePlace = 10;

    private readonly Image _splashImage;
    private readonly CommonSlicedFilledImage _loadingFillImage;
    private readonly PlayerIdDisplayer _playerIdDisplayer = new(new TextStyle(38, Color.Hex("DCD3FF")), 900);
    private readonly HoleMouth _hole;
    private readonly SceneObject[] _toys;

    [Template("LoadingPanel")]
    public LoadingPanel()
    {
        var name = GameName(1000).At(0, 640);
        name.Add(new Floating(height: 10, seconds: 3.2f));
        var bar = ProgressBar(760, 78);
        _loadingFillImage = bar.stepProgressImage!;
        var ground = Group(
            0, 0, _splashImage = Group(0, 0).Fill().Add(new Image { Sprite = CurtainArt.Day }),
            Beams(), name, bar.Bottom(330), _playerIdDisplayer.Bottom(27)).Fill();
        _hole = new HoleMouth(ground, 880, 340, HolePlace);
        _toys = [Toy("donut", 270, -280, 120, 0.1f), Toy("apple", 230, 290, 130, 0.5f), Toy("duck", 310, 0, 220, 0.3f)];
        var panel = Screen(_hole.Rim, ground, _hole.Depth, Group(0, 0, _toys).At(0, HolePlace)).With(this);
        // Above the curtain, which moves behind it.
        var canvas = panel.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        // Below the update notices, which have 310 on this layer.
        canvas.Order = 200;
    }

    private static SceneObject Toy(string icon, float size, float x, float y, float phase)
    {
        // The icon floats inside a group that holds its place, so the floating and the fall into
        // the hole move different objects.
        var toy = Icon(icon, size).At(0, 0).SceneObject;
        toy.Add(new Floating(height: 22, seconds: 2.4f, swing: 5, phase));
        return Group(size, size, toy).At(x, y);
    }

    [Sample]
    public static SceneObject Sample()
    {
        var panel = new LoadingPanel();
        panel.SetProgress(0.62f);
        return panel;
    }
}
