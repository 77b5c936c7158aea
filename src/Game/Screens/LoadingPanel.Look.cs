using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Settings;
using UI;

namespace Nelvora.Game.Screens;

public sealed partial class LoadingPanel
{
    private readonly Image _splashImage;
    private readonly CommonSlicedFilledImage _loadingFillImage;
    private readonly PlayerIdDisplayer _playerIdDisplayer;

    [Template("LoadingPanel")]
    public LoadingPanel()
    {
        var id = Label("", SmallWords, 900);
        _playerIdDisplayer = id.SceneObject.Add(new PlayerIdDisplayer(id.SceneObject.Get<Text>()!));
        Screen(
            _splashImage = Area().Add(new Image { Sprite = Modules.UI.Curtain.Scripts.CurtainArt.Day }),
            Icon("logo", 620).At(0, 260),
            Group(760, 84,
                Area().Add(new Image { Sprite = BarArt.Groove, Mode = ImageMode.Sliced }),
                _loadingFillImage = Area().Fill(9).Add(new CommonSlicedFilledImage { sprite = BarArt.Fill, fillAmount = 0 }))
                .Bottom(330),
            id.Bottom(60))
            .With(this);
    }

    [Sample]
    public static SceneObject Sample()
    {
        var panel = new LoadingPanel();
        panel.SetProgress(0.62f);
        return panel;
    }
}
