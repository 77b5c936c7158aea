/*
 * Puts the theme's text styles to the test on one screen: a line for each language, then a panel
 * with tags, shrinking, wrapping and several sizes side by side. The lines come from Sentences, so
 * a language is added there alone.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Shows texts in ten languages, with tags and in narrow fields.</summary>
internal static class TextsPage
{
    /// <summary>
    /// The samples cover Latin letters with rare accents, Cyrillic, Greek, Chinese, Japanese and
    /// Korean. The Arabic one has a number inside, so text that runs right to left meets digits
    /// that run left to right.
    /// </summary>
    private static readonly (string Language, string Words)[] Sentences =
    [
        ("English", "Swallow everything!"), ("Türkçe", "Her şeyi yut, büyü ve güçlen!"), ("Polski", "Połknij wszystko, źdźbło też!"),
        ("Русский", "Проглоти всё на своём пути!"), ("Ελληνικά", "Κατάπιε τα πάντα!"), ("العربية", "ابتلع كل شيء في 60 ثانية!"),
        ("中文", "吞下所有东西！"), ("日本語", "ぜんぶ飲みこもう！"), ("한국어", "모두 삼켜 버려요!"), ("Français", "Avale tout, même l’œuf !"),
    ];

    [Sample("texts")]
    public static SceneObject Create() => Screen(
        DaySky(),
        Column(26,
            Ribbon("Letters", 700),
            Column(12, [.. Sentences.Select(sample => Line(sample.Language, sample.Words))]),
            Panel(PopupWidth, 560,
                Label("Tags: <b>bold</b>, <color=#EC3B3B>red</color>, <size=140%>large</size> and <sprite=coin> pictures", Ink, 900, lines: 2)
                    .Top(44),
                Label("A long sentence becomes smaller until it fits its line", Ink, 900).Top(180),
                Label(
                    "A longer text wraps at words, and stays as large as it is wanted as long as its lines have room for it. Words are never cut.",
                    SmallInk, 900, lines: 3)
                    .Top(250),
                Row(30, Large("112", PlayWords), Large("86", Title), Large("78", ButtonWords), Large("50", RibbonWords), Large("34", SmallWords))
                    .Bottom(36)))
        .Top(60));

    /// <summary>
    /// The language is held to the left and the sentence to the right, each in a field of fixed
    /// width; a sentence too long for its 720 has to become smaller.
    /// </summary>
    private static SceneObject Line(string language, string words) =>
        Card(Cream, PopupWidth, 108, Label(language, SmallInk, 200, align: -1).Left(36), Label(words, LargeInk, 720).Right(30));

    /// <summary>
    /// The label is made with a width of 0 because Hugging sees to the width, which lets large and
    /// small numbers share a row.
    /// </summary>
    private static SceneObject Large(string text, TextStyle style) => Hugging(Label(text, style, 0), 300);
}
