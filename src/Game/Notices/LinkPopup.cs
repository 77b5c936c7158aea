/*
 * Shows a link that the player can copy, and opens that popup when the device services report a
 * page as not shown. PagesWithoutBrowser subscribes to NotShown while it initializes and turns
 * each reported page into a LinkPopupData. If a UIContainer exists, the popup service shows the
 * popup by its address; otherwise it is built, filled and added to the world by hand. Initialize
 * keeps the whole link for the clipboard and puts a shorter one on the label.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Notices;

/// <param name="Title">The title as it is shown.</param>
/// <param name="Advice">What the player may do with the link.</param>
public sealed record LinkPopupData(string Link, string Title, string Advice);

/// <summary>A link to read and to copy.</summary>
public sealed class LinkPopup : PopupViewBase, IPopupDataInitializable<LinkPopupData>
{
    public const string Address = "LinkPopup";

    private readonly LocalizedText _title, _link, _advice, _copy;
    private readonly SceneObject _copied;
    /// <summary>
    /// The whole link, query included. Copy takes this and not the label's text, which is cut.
    /// </summary>
    private string _shown = "";

    [Template(Address)]
    public LinkPopup()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Popup(Quiet, "Your link", height: 1150, Close,
                PostOffice(400, Carrying("frog", "mail", 236, -96), OnPath(Icon("mailbox", 216), 122)),
                _title = Label("", LargeInk, 860).Top(440),
                Card(Sky, 880, 130, _link = Label("", Ink, 820).At(0, 0)).Top(560),
                _advice = Label("", Ink, 860, lines: 2).Top(730),
                _copied = Row(16, Icon("tick", 60), Hugging(Label("Copied!", LargeInk, 0), 500)).Top(750).Off(),
                Button(_copy = ButtonLabel(), Copy).Bottom(64)))
            .With(this);
        _copy.SetLocalization("Copy", "Copy");
        // Only the panel pops in, but the whole popup, shade included, fades out.
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("linkPopup")]
    public static LinkPopupData Example() => new("http://127.0.0.1:5000/invite/picnic", "Come and play with me!", "Copy it and send it to a friend.");

    /// <summary>The link is shown without its query, which only the web page needs.</summary>
    public void Initialize(LinkPopupData data)
    {
        _shown = data.Link;
        _title.SetNonLocalizedText(data.Title);
        // For "page?x=1" the label reads "page". Without a "?" Split returns the link as its only
        // element, so index 0 exists either way.
        _link.SetNonLocalizedText(data.Link.Split('?')[0]);
        _advice.SetLocalization(data.Advice, data.Advice);
    }

    private void Copy()
    {
        GameHost.Current.Part<DeviceServices>().Clipboard = _shown;
        // The advice stands at 730 and the confirmation at 750, so they would overlap if both were
        // active. Nothing here turns the advice on again; another press only repeats the pop.
        _advice.SceneObject.Active = false;
        _copied.Active = true;
        Pop(_copied).Execute().Forget();
    }
}

/// <summary>Where no browser opens a page, the player learns at least where it is.</summary>
public sealed class PagesWithoutBrowser(IPopupService popups, ILocalizationService words) : GameService
{
    private const int AboveTheStart = 310;

    public override Task InitializeAsync()
    {
        GameHost.Current.Part<DeviceServices>().NotShown += Show;
        return Task.CompletedTask;
    }

    private void Show(Uri page)
    {
        var data = new LinkPopupData(
            page.AbsoluteUri,
            words.GetTranslationOrDefault("No browser opens", "Your browser didn’t open"),
            "Copy the link and open the page elsewhere.");
        // Looked up at each call, because the one subscription serves both the start and the time
        // after it.
        if (UIContainer.Instance != null)
            popups.ShowAsync(new AddressableAsset(LinkPopup.Address), data).Forget();
        else
            ShowAtTheStart(data);
    }

    /// <summary>
    /// Shows the popup during the start, when there are no screens yet. It must be above the start's own questions, which cover all other popups.
    /// </summary>
    private static void ShowAtTheStart(LinkPopupData data)
    {
        var popup = new LinkPopup();
        // This path bypasses the popup service, so the data must be handed over here, before the
        // popup is shown.
        popup.Initialize(data);
        var canvas = popup.SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = AboveTheStart;
        var keys = GameHost.Current.Part<KeyInput>();
        // The key input would keep calling a closed popup, so OnClosed takes this handler off
        // again before it destroys the scene object.
        keys.BackPressed += popup.Close;
        popup.OnClosed += () =>
        {
            keys.BackPressed -= popup.Close;
            popup.SceneObject.Destroy();
        };
        GameHost.Current.World.Add(popup.SceneObject);
        popup.ShowAsync().Forget();
    }
}

[RootInstaller]
public sealed class PagesWithoutBrowserInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<PagesWithoutBrowser>().AsInterfaces().Single();
}
