/*
 * Builds the popup's looks and the lobby icon that leads back to it. Each template method calls a
 * constructor with its own scene and its own action for the button, while the private constructor
 * lays out the parts they share. Replaceable marks the words that the event's data may change, by
 * the names "title", "text" and "button". The timer made here is the one that Initialize binds
 * later.
 */
using Modules.GenericPopup.Runtime.Strategy;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.GenericPopup.Runtime;

/// <summary>A large picture, some text, and one button. The event's data may contain the "title", the "text" and the "button".</summary>
public sealed partial class GenericPopupView
{
    private const float SceneHeight = 620;

    public GenericPopupView()
        : this(Meadow(SceneHeight, Gift(), Waving("fox", 250, -340), Somebody(Stance.Eager, "bunny", 250, 340)), static () => { })
    {
    }

    private GenericPopupView(SceneObject place, Action alsoDo)
    {
        // Assigned inside the layout below, because the show scenario needs the panel on its own.
        SceneObject panel;
        // Made apart from the button, because both Button and Replaceable need the label itself.
        var words = ButtonLabel();
        words.SetLocalization("Continue", "Continue");
        var button = Button(words, alsoDo);
        Screen(
            Shade(),
            panel = Popup(Replaceable("title", PopupTitle("News", Quiet)), height: 1330, OnCloseButtonClicked,
                place,
                _timer = Timer(320, TimeFormatterKind.LegacyDurationFormatter).Top(590),
                Replaceable("text", Label("There is something new for you.", LargeInk, 840, lines: 4)).Top(720),
                Replaceable("button", words, button).Bottom(64)))
            .With(this);
        // OnWake collects these views, and Initialize then gives them the popup's id.
        button.SceneObject.Add(new CtaButtonView(button));
        SceneObject.Add(new DynamicTextComponentController());
        // Only the panel pops in, while hiding fades the view's whole scene object.
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    /// <summary>The button closes it.</summary>
    [Template("GenericPopup")]
    public static SceneObject News() => new GenericPopupView().SceneObject;

    /// <summary>The button leads to the store.</summary>
    [Template("GenericStorePopup")]
    public static SceneObject Offer() =>
        new GenericPopupView(Market(SceneHeight, Gift(), Somebody(Stance.Welcoming, "bear", 250, -340), Somebody(Stance.Amazed, "cat", 250, 340)),
            new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute).SceneObject;

    /// <summary>The button opens the choice of a profile picture.</summary>
    [Template("GenericAvatarPopup")]
    public static SceneObject NewPictures()
    {
        // Created before the popup, whose button needs its method, and added to the popup
        // afterwards so that both belong to the same scene object.
        var choice = new AvatarSelectionPopupComponent();
        var place = TreeHouse(SceneHeight, Gift(), Somebody(Stance.Proud, "tiger", 250, -340), Somebody(Stance.Cheering, "pig", 250, 340));
        var popup = new GenericPopupView(place, choice.OnChooseNowButtonDown).SceneObject;
        popup.Add(choice);
        return popup;
    }

    [Sample]
    public static GenericPopupViewData Greeting()
    {
        // Names only the button, so "Continue" becomes "OK" while title and text keep their
        // defaults. As 31 hours isn't the endless time span, the timer stays visible.
        var data = new GenericPopupViewData("greeting", [new DynamicLocalizationData("button", "OK")]);
        data.TimeLeft.Value = TimeSpan.FromHours(31);
        return data;
    }

    /// <summary>A bundle may replace this picture.</summary>
    private static SceneObject Gift() => OnPath(Icon("gift", 380).SceneObject);

    /// <summary>Words that the event's data may replace, and the piece that stands for them.</summary>
    private static T Replaceable<T>(string name, LocalizedText words, T piece) where T : IPart
    {
        // The marker goes on the words, but the piece is returned, so that the caller can place
        // it. For the button, the label is marked and the whole button is moved.
        words.SceneObject.Add(new DynamicTextComponent(name));
        return piece;
    }

    private static LocalizedText Replaceable(string name, LocalizedText words) => Replaceable(name, words, words);
}

/// <summary>The way back to such a popup. The event's data may name it: "icon".</summary>
public sealed class GenericPopupIcon : LobbyIcon
{
    [Template("GenericPopupIcon")]
    public GenericPopupIcon() : base("mail", "News") { }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // The title "News" stays if the data has no dynamic texts or none with the key "icon".
        // With several such keys the first one counts.
        if ((data as IDynamicTextPopupData)?.DynamicLocalizationList?.Find(static text => text.Key == "icon") is { } name)
            Title.SetLocalization(name.Value, name.Value);
    }
}
