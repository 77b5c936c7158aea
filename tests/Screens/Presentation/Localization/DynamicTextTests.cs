/*
 * Checks how the data of a popup reaches the texts inside it. Each place is a child object with a
 * key, and the controller on the popup matches the entries of the data to these keys. An entry
 * fills its place with a translation, while a place without an entry is hidden unless it is always
 * shown.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Tests.Presentation.Localization;

public sealed class DynamicTextTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void APopupsDataFillsItsPlacesAndHidesThoseWithoutAText()
    {
        var popup = _host.World.Add(new SceneObject("popup", new RectTransform()));
        var controller = popup.Add(new DynamicTextComponentController());
        var title = Place(popup, "title", isAlwaysShown: true);
        var hint = Place(popup, "hint", isAlwaysShown: false);
        var price = Place(popup, "price", isAlwaysShown: true);
        // Data of a type without texts must be passed over without an exception.
        controller.HandleData("not for texts");
        // The 12 fills the parameter of the title's translation. The price has an entry, but its
        // key has no translation, so the text it was built with stays. The hint has no entry at
        // all and is hidden.
        controller.HandleData(new Data { DynamicLocalizationList = [new("title", "booster_locked_button", 12), new("price", "no such key", 5)] });
        Assert.Equal(("Unlocks at level 12", "as built"), (title.Get<Text>()!.Value, price.Get<Text>()!.Value));
        Assert.Equal((true, false), (title.Active, hint.Active));
    }

    private static SceneObject Place(SceneObject popup, string key, bool isAlwaysShown)
    {
        var place = new SceneObject(key, new RectTransform());
        place.Add(new Text { Value = "as built" });
        place.Add(new TMPLocalization());
        place.Add(new DynamicTextComponent(key) { AlwaysEnabled = isAlwaysShown });
        popup.Add(place);
        return place;
    }

    private sealed class Data : IDynamicTextPopupData
    {
        public List<DynamicLocalizationData>? DynamicLocalizationList { get; set; }
    }
}
