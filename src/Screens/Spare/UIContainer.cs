/*
 * Gives other code access to parts of the user interface, and answers whether a screen or a
 * navigation entry exists.
 */
namespace Nelvora.Game.Screens;

public partial class UIContainer
{
    public bool GetCurrencyContainerActive() => currencyVisualizerContainer.isEnabled;
    public Curtain GetCurtain() => curtain;
    public WarningNotificationManager GetWarningNotificationManager() => warningNotificationManager;
    public bool IsScreenExist(string screenName) => uiData.screenDictionary.ContainsKey(screenName);

    public bool TryGetNavigationModel(int index, out string screenName)
    {
        var models = menuManager.NavigationMenuItemModels;
        var exists = index >= 0 && index < models.Count;
        // An index outside the list gives false and an empty name, so callers needn't check the
        // range.
        screenName = exists ? models[index].screenName : "";
        return exists;
    }
}
