using Nelvora.Engine.Inputs;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Keeps the text on its object in the player's language.</summary>
public sealed class TMPLocalization : LocalizedText, IKeyedWords
{
    private string? _defaultText;
    private object[]? _dynamicParams;
    private bool _isPlain;

    public string _key = "";

    /// <summary>Letters of a line, for texts that are read from right to left; 0 leaves the lines to the layout.</summary>
    public int lineCharacterLimit;

    public override string LocalizedKey => _key;
    public string Key => _isPlain ? "" : LocalizationUtil.Fill(_key, _dynamicParams);

    /// <summary>The piece that is placed and moved for this text, if it isn't the text alone.</summary>
    public SceneObject? StandsFor { get; init; }

    public override SceneObject Whole => StandsFor ?? SceneObject;

    public Text Text => SceneObject.Get<Text>() ?? throw new InvalidOperationException($"{Name} has no text to localise");

    public override void SetLocalization(string key, string defaultText, params object[] dynamicParams)
    {
        _key = key;
        _defaultText = defaultText;
        _dynamicParams = dynamicParams;
        _isPlain = false;
        Localize();
    }

    public override void SetNonLocalizedText(string newText)
    {
        Text.Value = newText;
        _isPlain = true;
    }

    protected override void OnWake()
    {
        // A name set before the view was first shown isn't a key.
        if (_isPlain)
            return;
        _defaultText ??= Text.Value;
        Localize();
    }

    private void Localize()
    {
        var other = SceneObject.FindBundle()?.Texts?.GetValueOrDefault(_key);
        Text.Value = LocalizationUtil.GetTranslationOrDefault(
            other ?? _key, other ?? _defaultText ?? "", fixForRtl: true, _dynamicParams, lineCharacterLimit);
    }
}
