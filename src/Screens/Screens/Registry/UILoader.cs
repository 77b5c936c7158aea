/*
 * Creates screens from the templates in UIData.prefabDictionary, puts them below the UIContainer
 * and gives them their behaviour object. LoadScreen does the building and does not record its
 * result. Load records screens by searching the scene afterwards, while LoadScreenById records the
 * one it has just made. UIData.CreateDictionary must have filled the dictionaries first.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Screens.Registry;

/// <summary>Makes screens from their templates and keeps those that are loaded.</summary>
public sealed class UILoader(UIData uiData)
{
    /// <summary>
    /// The key is what GetName returns. It has to equal the screenName in the registry, or
    /// LoadScreenById doesn't find the loaded screen and builds another.
    /// </summary>
    public Dictionary<string, Screen> LoadedScreensById { get; } = [];

    /// <summary>Loads what is needed from the start, then takes every screen that stands below the parent.</summary>
    public void Load(UIData uiData, SceneObject parent)
    {
        foreach (var entry in uiData.uiDataModels)
        {
            if (entry.preload && HasTemplate(entry.screenName))
                LoadScreen(entry);
        }
        // Preloaded screens are recorded here too, provided that their container stands below the
        // parent. Two screens with the same name make Add throw.
        foreach (var screen in ScreenDetector.DetectScreens(parent))
            LoadedScreensById.Add(screen.GetName(), screen);
    }

    public Screen LoadScreen(UIDataModel uiDataModel)
    {
        var container = UIContainer.Instance!;
        var template = uiData.prefabDictionary[uiDataModel.screenName]
            ?? throw new InvalidOperationException($"screen \"{uiDataModel.screenName}\" has no template yet");
        var built = Templates.Create(template);
        (uiDataModel.isSystemPopup ? container.SystemParent : container.GeneralParent).Add(built);
        var screen = built.Get<Screen>() ?? throw new InvalidOperationException($"template \"{template}\" is no screen");
        // An empty or unknown class name leaves the screen's function as it is. A class that is
        // found needs a constructor without parameters, and its object is set before OnLoad runs.
        if (FunctionNamed(uiDataModel.screenFunction) is { } function)
            screen.screenFunction = (ScreenFunction)Activator.CreateInstance(function)!;
        screen.OnLoad();
        return screen;
    }

    public Screen PostLoadScreen(UIData uiData, string screenName) =>
        LoadScreen(
            uiData.screenDictionary.GetValueOrDefault(screenName)
            ?? throw new InvalidOperationException($"no feature has brought the screen \"{screenName}\""));

    /// <summary>Returns null if the screen is already loaded.</summary>
    public Screen? LoadScreenById(string id)
    {
        if (LoadedScreensById.ContainsKey(id))
            return null;
        var screen = PostLoadScreen(uiData, id);
        LoadedScreensById.TryAdd(screen.GetName(), screen);
        return screen;
    }

    /// <summary>Switches the screens of other states off and has those of these states ready.</summary>
    public void PostLoadUIStates(List<UIState> uiStates)
    {
        var wanted = GetScreensOfUiState(uiData, uiStates);
        // Switching off and loading are separate loops because LoadScreenById adds to
        // LoadedScreensById, which must not grow while it is enumerated.
        foreach (var (name, screen) in LoadedScreensById)
        {
            if (!wanted.Contains(name) && screen.Alive())
                screen.SceneObject.Active = false;
        }
        foreach (var name in wanted)
        {
            if (HasTemplate(name))
                LoadScreenById(name);
        }
    }

    /// <summary>
    /// Names come in the order of the given states, then in registry order. States without screens
    /// add nothing.
    /// </summary>
    public static List<string> GetScreensOfUiState(UIData uiData, List<UIState> uiStates)
    {
        var names = new List<string>();
        foreach (var state in uiStates)
        {
            if (uiData.uiStateDictionary.TryGetValue(state, out var entries))
                names.AddRange(entries.Select(entry => entry.screenName));
        }
        return names;
    }

    private static Type? FunctionNamed(string name) =>
        name.Length == 0 ? null : ReflectionUtility.GetImplementingTypes(typeof(ScreenFunction)).FirstOrDefault(type => type.Name == name);

    /// <summary>A variant may leave a screen without one.</summary>
    private bool HasTemplate(string screenName) => uiData.prefabDictionary[screenName] != null;
}

public static class ScreenDetector
{
    public static List<Screen> DetectScreens(SceneObject parent) => parent.GetAllInChildren<Screen>();
}
