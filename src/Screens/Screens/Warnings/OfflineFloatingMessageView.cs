/*
 * Shows a red banner with a localized reason and takes it away by itself. The constructor builds
 * the banner hidden, together with the scenario that animates it. Show switches it on, starts that
 * scenario and sets the text for the given type. UIContainer reads the banner's Active flag to
 * tell whether a message is still showing.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.OfflineMode.Modules.OfflineMode.View;

/// <summary>Says for a moment why something needs a connection.</summary>
public sealed class OfflineFloatingMessageView : Component
{
    private readonly LocalizedText messageText;
    private readonly ScenarioBase openScenario;

    public OfflineFloatingMessageView()
    {
        var banner = Card(Red, 900, 150, Icon("cloudOff", 96).Left(34), messageText = Label("", Words, 720).Right(30));
        // In front of whatever the player has tapped.
        banner.Add(new Canvas { OverrideSorting = true, Layer = SortingLayers.WeakConnectionPopup });
        banner.Top(330).With(this);
        // Hidden from the start, or UIContainer would take it for a message still on show and drop
        // the first one.
        banner.Active = false;
        // The last step matters beyond looks: if the faded banner stayed active, UIContainer would
        // refuse all later messages.
        openScenario = [Pop(banner), Pause(2.5f), Fade(banner, 0), Call(() => banner.Active = false)];
    }

    [Sample("offlineMessage")]
    public static SceneObject Sample()
    {
        var view = new OfflineFloatingMessageView();
        view.Show(FloatingMessageType.PurchaseUnavailable);
        return Screen(DaySky(), view);
    }

    public void Show(FloatingMessageType type)
    {
        SceneObject.Active = true;
        openScenario.ExecuteSafe();
        // The label was built empty, so the text comes from here at each showing.
        var (key, fallback) = MessageOf(type);
        messageText.SetLocalization(key, fallback);
    }

    public static string GetMessageKey(FloatingMessageType type) => MessageOf(type).Key;

    /// <summary>
    /// The fallback is either a sentence or the name of the type: InsufficientCoins gives
    /// "InsufficientCoins". A number outside the enum, such as 9, takes the last case and gives the
    /// general key with the fallback "9".
    /// </summary>
    private static (string Key, string Fallback) MessageOf(FloatingMessageType type) => type switch
    {
        FloatingMessageType.EnteringToEGT => ("offline_egt", "Connect to the internet!"),
        FloatingMessageType.InsufficientCachedLevels => ("offline_end_levels", "Connect to the internet!"),
        FloatingMessageType.InsufficientCoins => ("offline_insufficient_coins", $"{type}"),
        FloatingMessageType.PurchaseUnavailable => ("offline_purchase_unavailable", $"{type}"),
        FloatingMessageType.SecondaryOffline => ("secondary_core_ads_offline", $"{type}"),
        FloatingMessageType.SecondaryMaxCapping => ("secondary_core_ads_capping", $"{type}"),
        FloatingMessageType.General => ("offline_general", "Connect to the internet!"),
        _ => ("offline_general", $"{type}"),
    };
}
