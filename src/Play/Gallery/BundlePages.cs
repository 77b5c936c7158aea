using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Promotions.Runtime;
using RemoteContent;

namespace Nelvora.Game.Gallery;

/// <summary>One page for each thing in content/bundles, shown as a player would see it.</summary>
public static class BundlePages
{
    /// <summary>Begins the names of all these pages.</summary>
    public const string Prefix = "bundle ";

    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "bundles");

    [Sample]
    public static IEnumerable<Sample> All() =>
        // The folder of one that was removed stays after a build, empty.
        from bundle in Directory.Exists(Folder) ? Directory.GetDirectories(Folder).Where(static folder => Directory.EnumerateFiles(folder).Any()) : []
        from entry in ContentBundle.EntriesIn(bundle)
        where entry.Value.Template.Length > 0
        select new Sample($"{Prefix}{Path.GetFileName(bundle)}.{entry.Key}", () => Fill(Open(bundle, entry.Key), Path.GetFileName(bundle)));

    public static SceneObject Open(string folder, string name)
    {
        var bundle = ContentBundle.Open(folder);
        bundle.MakeKnown();
        return (SceneObject)bundle.Load(name, typeof(SceneObject))!;
    }

    /// <summary>Gives the page what its template shows in the gallery, if that is data.</summary>
    private static SceneObject Fill(SceneObject shown, string name) =>
        shown.GetInChildren<PopupViewBase>(includeInactive: true) is { } view
        && Samples.All.FirstOrDefault(sample => sample.View == view.GetType() && sample.Create.Method.ReturnType != typeof(SceneObject)) is { } sample
            ? shown.Add(new SceneObject("data").With(new Filler(view, sample, name)))
            : shown;

    /// <summary>The texts that the event of the same name has for the popup.</summary>
    private static List<DynamicLocalizationData>? WordsOfEvent(string name)
    {
        var file = Path.Combine(AppContext.BaseDirectory, "content", "events", $"{name}.json");
        return File.Exists(file) ? JObject.Parse(File.ReadAllText(file)).SelectToken("data.uiKeys")?.ToObject<List<DynamicLocalizationData>>() : null;
    }

    private static bool IsData(object shown) => shown is not (SceneObject or Component);

    /// <summary>Gives a view its data when it is in the scene, since it can't take any before.</summary>
    private sealed class Filler(Component view, Sample sample, string name) : Component
    {
        protected override void OnStart()
        {
            var data = sample.Create();
            if (!IsData(data))
                return;
            if (data is IDynamicTextPopupData told && WordsOfEvent(name) is { } words)
                told.DynamicLocalizationList = words;
            ScreenHost.Fill(view, data);
        }
    }
}
