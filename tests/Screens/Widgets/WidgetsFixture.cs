using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Tests.Widgets;

/// <summary>A world without a window. Texts show their defaults.</summary>
public abstract class WidgetsFixture : IDisposable
{
    /// <summary>
    /// The host comes from a property initializer and so exists before this body runs. The texts
    /// are registered before the canvas and its first frame, so components find them.
    /// </summary>
    protected WidgetsFixture()
    {
        ServiceLocator.Clear();
        ServiceLocator.Add<ILocalizationService>(new DefaultTexts());
        Root = Canvas.Create("canvas").SceneObject;
        Host.Run(1 / 60f);
    }

    protected GameHost Host { get; } = new();
    protected SceneObject Root { get; }

    public virtual void Dispose()
    {
        Host.Dispose();
        ServiceLocator.Clear();
    }

    /// <summary>Adds the component to the canvas before it starts.</summary>
    protected T Put<T>(T component, float width = 100, float height = 100) where T : Component
    {
        Root.Add(Box(width, height).With(component));
        return component;
    }

    /// <summary>
    /// The box belongs to no scene until the caller adds it.
    /// </summary>
    protected static SceneObject Box(float width = 100, float height = 100) => new("", new RectTransform { SizeDelta = new(width, height) });
}

public sealed class DefaultTexts : ILocalizationService
{
    public string GetCurrentLocalizationCode => "en";
    /// <summary>
    /// Without parameters the text is returned as it is, since string.Format would fail on a single
    /// brace in it.
    /// </summary>
    public string GetTranslationOrDefault(string key, string defaultValue, bool fixForRtl, params object[]? parameters) =>
        parameters is { Length: > 0 } ? string.Format(defaultValue, parameters) : defaultValue;
    public void ChangeLanguageCode(string code) { }
}

public sealed class ShownText : LocalizedText
{
    public string Value { get; private set; } = "";
    public override string LocalizedKey => "";
    /// <summary>
    /// This always formats, even without parameters, so a literal brace in the text has to be
    /// doubled. SetNonLocalizedText takes it as it is.
    /// </summary>
    public override void SetLocalization(string key, string defaultText, params object[] dynamicParams) =>
        Value = string.Format(defaultText, dynamicParams);
    public override void SetNonLocalizedText(string newText) => Value = newText;
}

/// <summary>Counts how often it was played.</summary>
public sealed class CountedScenario
{
    private readonly ScenarioBase _script;

    public CountedScenario() => _script = [Steps.Call(() => Played++)];

    public int Played { get; private set; }

    /// <summary>
    /// Hands out the one script whose step raises Played, so wherever it is played, it counts here.
    /// </summary>
    public static implicit operator ScenarioBase(CountedScenario counted) => counted._script;
}
