using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends;

/// <summary>Where other devices ask to which app a link shall go, a desktop has only the clipboard.</summary>
public sealed class NativeShareExtension(IPopupService popups)
{
    public const string InvitationKey = "qv_invite_friends_sharing_prefix_text";

    public void ShareWithNative(string url, string title) => popups.ShowAsync(new AddressableAsset(SharePanel.Address), new SharePanelData(url, title)).Forget();
}

public sealed record SharePanelData(string Link, string Title);

public sealed class SharePanel : PopupViewBase, IPopupDataInitializable<SharePanelData>
{
    public const string Address = "SharePanel";

    private readonly LocalizedText _title, _link, _copy;
    private readonly SceneObject _copied;
    private string _shown = "";

    [Template(Address)]
    public SharePanel()
    {
        SceneObject shade, panel;
        Screen(
            shade = Shade(),
            panel = Popup("Your link", height: 900, Close,
                _title = Label("", LargeInk, 860).Top(130),
                Card(Sky, 880, 130, _link = Label("", Ink, 820).At(0, 0)).Top(250),
                Label("Copy it and send it to a friend.", Ink, 860, lines: 2).Top(420),
                _copied = Row(16, Icon("tick", 60), Hugging(Label("Copied!", LargeInk, 0), 500)).Top(530).Off(),
                Button(_copy = ButtonLabel(Green, 560, 170), Copy, Green, 560, 170).Bottom(64)))
            .With(this);
        _copy.SetLocalization("Copy", "Copy");
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("sharePanel")]
    public static SharePanelData Example() => new("http://127.0.0.1:5000/invite/picnic", "Come and play with me!");

    public void Initialize(SharePanelData data)
    {
        _shown = data.Link;
        _title.SetNonLocalizedText(data.Title);
        _link.SetNonLocalizedText(data.Link);
    }

    private void Copy()
    {
        GameHost.Current.Part<DeviceServices>().Clipboard = _shown;
        _copied.Active = true;
        Pop(_copied).Execute().Forget();
    }
}
