using System.Reflection;
using System.Text.RegularExpressions;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.StartUp;
using RemoteContent;

namespace Nelvora.Tests;

/// <summary>Tests that apply to every feature. The tests of a feature derive from this class.</summary>
/// <param name="parts">The feature's assemblies.</param>
public abstract partial class FeatureTests(params Assembly[] parts)
{
    /// <summary>Finds missing pictures, and views that fail when they open.</summary>
    [Fact]
    public void EverySampleOpensWithoutAnError()
    {
        GameParts.MakeKnown();
        Check(
            Samples.All.Where(sample => parts.Contains(sample.Create.Method.DeclaringType!.Assembly) && OpensAlone(sample)),
            static sample => sample.Name,
            GalleryTour.Show);
    }

    [Fact]
    public void EveryTemplateIsBuiltAndLives() =>
        Check(TemplatesOf(parts).Where(StandsAlone), static address => address, static address => Templates.Create(address));

    /// <summary>Finds bundles that name a missing picture or template.</summary>
    [Fact]
    public void EveryBundleDressesItsTemplates()
    {
        var own = TemplatesOf(parts).ToHashSet();
        var dressed = from folder in Directory.GetDirectories(Path.Combine(AppContext.BaseDirectory, "content", "bundles"))
                      from entry in ContentBundle.EntriesIn(folder)
                      where own.Contains(entry.Value.Template)
                      select (folder, entry.Key);
        Check(dressed, static bundle => $"{bundle}", static bundle => BundlePages.Open(bundle.folder, bundle.Key));
    }

    /// <summary>The texts in a view's code are also their keys.</summary>
    [Fact]
    public void TheWordsOfEveryScreenStandInTheTables()
    {
        using var host = new GameHost();
        var known = host.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts");
        var missing = from address in TemplatesOf(parts)
                      where !address.StartsWith("Sample")
                      from text in Templates.Create(address).GetAllInChildren<TMPLocalization>(includeInactive: true)
                      where text.LocalizedKey.Any(char.IsLetter) && !known.ContainsKey(text.LocalizedKey)
                      select $"{text.LocalizedKey} ({address})";
        Told("content/texts lacks", missing.Distinct());
    }

    /// <summary>A translation that is too long gets smaller letters. Beside another paragraph, that looks like a mistake.</summary>
    [Fact]
    public void ParagraphsThatStandTogetherAreAlikeInEveryLanguage()
    {
        const float alike = 0.85f;
        using var host = new GameHost();
        var known = host.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts");
        var faults = from address in TemplatesOf(parts)
                     from together in Templates.Create(address).GetAllInChildren<TMPLocalization>(includeInactive: true)
                         .Where(text => IsParagraph(text.Text) && known.ContainsKey(text.LocalizedKey))
                         .GroupBy(static text => (text.Text.Style.Size, ((RectTransform)text.Transform).Size))
                     from language in known[together.First().LocalizedKey].Keys
                     let smallest = together.MinBy(text => SizeOf(text.Text, known[text.LocalizedKey][language]))
                     where SizeOf(smallest.Text, smallest.Text.Value) < together.Max(static text => SizeOf(text.Text, text.Text.Value)) * alike
                     select $"{address} in {language}: {smallest.Text.Value}";
        Told("too small beside the others", faults);
    }

    /// <summary>A world for single views, which get what they need to be shown.</summary>
    public static GameHost NewHost()
    {
        var host = new GameHost();
        GalleryTour.Serve(host);
        return host;
    }

    /// <summary>False for samples that can only be shown together with others.</summary>
    protected virtual bool OpensAlone(Sample sample) => true;

    /// <summary>False for templates that need the services of a running game.</summary>
    protected virtual bool StandsAlone(string template) => true;

    private static IEnumerable<string> TemplatesOf(Assembly[] parts)
    {
        GameParts.MakeKnown();
        const BindingFlags declared = BindingFlags.Public | BindingFlags.NonPublic
            | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
        return parts.Distinct().SelectMany(static part => part.GetTypes()).SelectMany(static type => type.GetMembers(declared))
            .Select(static member => member.GetCustomAttribute<TemplateAttribute>()?.Address).OfType<string>();
    }

    /// <summary>Titles and button labels have one line. They are only broken into two if one line would need even smaller letters.</summary>
    private static bool IsParagraph(Text text) =>
        text is { AutoSize: true, Wraps: true } && ((RectTransform)text.Transform).Size.Y > 2 * text.Style.Size;

    private static float SizeOf(Text text, string words)
    {
        text.Value = PluralForms().Replace(words, "$1");
        _ = text.Layout;
        return text.ShownSize;
    }

    private static void Check<T>(IEnumerable<T> all, Func<T, string> nameOf, Func<T, Engine.Scenes.SceneObject> make)
    {
        var errors = new List<string>();
        foreach (var one in all)
        {
            using var host = NewHost();
            host.Failed += error => errors.Add($"{nameOf(one)}: {error}");
            try
            {
                host.World.Add(make(one));
                host.Run(0.2f);
            }
            catch (Exception error)
            {
                errors.Add($"{nameOf(one)}: {error}");
            }
        }
        Told("these fail", errors);
    }

    /// <summary>Finds the last plural form.</summary>
    [GeneratedRegex(@"\{\d:[^}]*\|([^}|]*)\}")]
    private static partial Regex PluralForms();

    private static void Told(string what, IEnumerable<string> faults)
    {
        var all = faults.ToList();
        Assert.True(all.Count == 0, $"{what}:\n{string.Join("\n", all)}");
    }
}
