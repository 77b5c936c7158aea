using Nelvora.Engine.Drawing;

namespace Quillfen.Nelvora.Localization;

/// <summary>A text of the player's language, found by its key.</summary>
public abstract class LocalizedText : Component
{
    /// <summary>The key that is shown; empty for a text without one.</summary>
    public abstract string LocalizedKey { get; }

    /// <summary>Shows the key's text, or the default where there is none, with the parameters in its placeholders.</summary>
    public abstract void SetLocalization(string key, string defaultText, params object[] dynamicParams);

    /// <summary>
    /// Shows a text without a key, such as a number. Tags in it are applied, so pass text that players have
    /// typed through <see cref="Markup.Escape"/>.
    /// </summary>
    public abstract void SetNonLocalizedText(string newText);

    /// <summary>The same for a text with whole numbers, whose digits are grouped as usual in the player's language.</summary>
    public void SetNonLocalizedText(TextWithNumbers newText) => SetNonLocalizedText(newText.Finish());
}
