using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.LegalPermissions.Scripts.TermsAndConditions;

/// <summary>One wording of what the player agrees to. Where a country wants boxes to be ticked, the button waits for all of them.</summary>
public sealed class TermsAndConditionPopUpView : Component
{
    private const float BoxPitch = 128, HeightWithoutBoxes = 1180, TextTop = 590, SceneHeight = 540;

    /// <summary>Links have the colour of links; the sentence around them is the translators'.</summary>
    private const string Link = "<color=#2B7DE9><link={0}>{1}</link></color>";

    private readonly LocalizedText _text;
    private readonly ScenarioBase confirmButtonOn, confirmButtonOff;
    private readonly List<Toggle> approveCheckBoxes = [];

    /// <param name="scene">The picture above the text.</param>
    /// <param name="title">The text on the ribbon.</param>
    /// <param name="text">Has a placeholder for each of the two documents, or for the one that has changed.</param>
    /// <param name="confirm">Called by the button.</param>
    /// <param name="boxes">The points that have to be accepted one by one.</param>
    public TermsAndConditionPopUpView(SceneObject scene, string title, string text, Action confirm, params string[] boxes)
    {
        SceneObject ready, waiting;
        var column = Column(BoxPitch - BoxHeight);
        foreach (var box in boxes)
            column.Add(CheckBox(box));
        Popup(Quiet, title, HeightWithoutBoxes + boxes.Length * (BoxPitch + 10), close: null,
            scene,
            GameName(900).Top(-336),
            _text = Label(text, LargeInk, 820, lines: 4).Top(TextTop),
            column.Top(TextTop + 290),
            waiting = Pressable(
                Card(Lilac, 600, 176, Row(20, Icon("lock", 92), Hugging(Label("Accept", Ink.At(76), 0), 400)).At(0, 0)),
                "Accept",
                static () => { })
                .Bottom(64).SceneObject,
            ready = Button("Accept", confirm).Bottom(64).SceneObject)
            .With(this);
        ready.Active = boxes.Length == 0;
        waiting.Active = boxes.Length > 0;
        waiting.Get<Button>()!.Interactable = false;
        confirmButtonOn = [Show(ready), Hide(waiting)];
        confirmButtonOff = [Show(waiting), Hide(ready)];
        foreach (var box in approveCheckBoxes)
            box.Changed += OnApproveChanged;
    }

    private const float BoxHeight = 112;

    /// <summary>All come to greet a new player.</summary>
    public static SceneObject Greeting() =>
        Village(
            SceneHeight, Sitting("cat", x: -340), Carrying("penguin", "heart", 270, -175),
            Waving("bear", 330), Carrying("frog", "ball", 270, 175), Sitting("bunny", x: 340));

    /// <summary>The picture for new terms.</summary>
    public static SceneObject News() => Study(SceneHeight, Sitting("panda", 270, -210), Carrying("owl", "legal", 330), Sitting("fox", 270, 210));

    public Text TermsAndConditionText => _text.SceneObject.Get<Text>()!;

    protected override void OnWake()
    {
        _text.SetLocalization(_text.LocalizedKey, _text.LocalizedKey, LinkTo(TermsLink, "Terms of Service"), LinkTo(PrivacyLink, "Privacy Policy"));
        if (approveCheckBoxes.Count > 0)
            confirmButtonOff.ExecuteSafe();
    }

    internal const string TermsLink = "terms_and_conditions", PrivacyLink = "privacy_policy";

    private static string LinkTo(string link, string page) => string.Format(null, Link, link, LocalizationUtil.GetTranslationOrDefault(page, page));

    private void OnApproveChanged(bool isOn) =>
        (approveCheckBoxes.TrueForAll(static box => box.IsOn) ? confirmButtonOn : confirmButtonOff).ExecuteSafe();

    private SceneObject CheckBox(string text)
    {
        var tick = Icon("check", 70).At(0, 0).SceneObject;
        var row = Pressable(
            Group(820, BoxHeight, Card(Paper, 92, 92, tick).Left(0), Label(text, Ink, 700, align: -1, lines: 2).Left(120)),
            text,
            static () => { }).SceneObject;
        approveCheckBoxes.Add(row.Add(new Toggle { OnPart = tick }));
        return row;
    }
}
