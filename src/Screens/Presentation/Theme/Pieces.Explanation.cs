using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The place of the first explanation, their height, and the gap between them.</summary>
    public const float ExplanationTop = 448, ExplanationHeight = 256, ExplanationGap = 26;

    /// <summary>The window that explains something in a few lines: everywhere the same, but for the place where it all happens.</summary>
    public static SceneObject HowItWorks(SceneObject place, Action close, params ReadOnlySpan<SceneObject> explanations)
    {
        // Long sentences fill their height, and would run together.
        const float more = 28;
        var window = Popup(
            Quiet, "How it works", HeightExplaining(explanations.Length) + explanations.Length * more,
            close, place, Button("OK", close).Bottom(64));
        for (var i = 0; i < explanations.Length; i++)
            window.Add(explanations[i].Top(ExplanationTop + i * (ExplanationHeight + more)));
        return window;
    }

    /// <summary>The height of a window with a scene, this number of explanations and a button.</summary>
    public static float HeightExplaining(int count) => ExplanationTop + count * ExplanationHeight + 270;

    /// <summary>The owl, which explains the game. It carries the thing that it explains if that isn't already beside it.</summary>
    public static SceneObject Reader(string thing, float x = 0) => Carrying("owl", thing, 250, x);
    public static SceneObject Reader(float x) => Reader("book", x);

    /// <summary>The animal that reads the explanation, on a stage. Used for prizes that are won in public.</summary>
    public static SceneObject ReaderOnStage(string thing)
    {
        const float height = 400, stage = 112;
        return Header(
            Violet, height, StageLights(PopupWidth - 2 * PanelRimWidth, height).At(0, 0),
            Twinkles(900, 260), PodiumStep(Winner, 430, stage).Bottom(0), Reader(thing));
    }

    /// <summary>A picture, and beside it in a sentence what it has to do with the rest.</summary>
    public static SceneObject Explanation(string picture, string words) => Explanation(Icon(picture, 170).SceneObject, ExplainingWords(words));

    public static SceneObject Explanation(string picture, string key, string words, params object[] values)
    {
        var text = ExplainingWords();
        text.SetLocalization(key, words, values);
        return Explanation(Icon(picture, 170).SceneObject, text);
    }

    public static SceneObject Explanation(SceneObject picture, LocalizedText words) =>
        Group(916, ExplanationHeight - ExplanationGap, Card(Sky, 224, 224, picture.At(0, 0)).Left(6), words.Right(0))
            .Add(new OneOfSeveral(words)).SceneObject;

    public static LocalizedText ExplainingWords(string words = "") =>
        Folding(Label(words, Ink.At(58), 654, align: -1), ExplanationHeight - ExplanationGap);

    /// <summary>Explanations that stand together have letters of one size.</summary>
    private sealed class OneOfSeveral(LocalizedText words) : Component
    {
        private LocalizedText Words { get; } = words;

        protected override void OnStart() =>
            Alike(SceneObject.Parent!.GetAllInChildren<OneOfSeveral>(includeInactive: true).Select(static one => one.Words));
    }
}
