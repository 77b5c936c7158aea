/*
 * Builds the loading screen in its constructor: a splash picture that fills the screen, with logo,
 * progress bar and player id over it, all under one CanvasGroup so that they can fade together.
 * The parts that change later are kept in fields, through which SetProgress, SetPlayerId and
 * Deactivate reach them.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Modules.UI.Curtain.Scripts;
using Nelvora.Game.Settings;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens;

public sealed partial class LoadingPanel
{
    private readonly Image _splashImage;
    private readonly CommonSlicedFilledImage _loadingFillImage;
    private readonly PlayerIdDisplayer _playerIdDisplayer;
    private readonly CanvasGroup _canvasGroup = new();

    [Template("LoadingPanel")]
    public LoadingPanel()
    {
        var id = Label("", SmallWords, 900);
        var bar = ProgressBar(760, 78);
        // SetProgress writes straight to this image, so ProgressBar has to have set it by now.
        _loadingFillImage = bar.stepProgressImage!;
        _playerIdDisplayer = id.SceneObject.Add(new PlayerIdDisplayer(id));
        var panel = Screen(
            _splashImage = Group(0, 0).Fill().Add(new Image { Sprite = CurtainArt.Day }),
            Icon("logo", 620).At(0, 260),
            bar.Bottom(330),
            id.Bottom(60))
            .With(_canvasGroup).With(this);
        // Above the curtain, which moves behind it.
        var canvas = panel.Get<Canvas>()!;
        (canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, SortingLayers.Curtain, 200);
    }

    [Sample]
    public static SceneObject Sample()
    {
        // Shown at 62 percent, so that both the filled and the empty part of the bar can be seen.
        var panel = new LoadingPanel();
        panel.SetProgress(0.62f);
        return panel;
    }
}
