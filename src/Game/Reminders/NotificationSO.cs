using Newtonsoft.Json;

namespace Nelvora.Game.Reminders;

public enum NotificationType { NONE = 0, DAVEREVUVUVEVIDO = 1, LIFESYSTEM = 2, NELVOROYALE = 3, NELVOPASS = 4, NELVOMASTER = 5 }

/// <summary>A reminder as it is written down: what it says, and when it isn't worth sending.</summary>
public class NotificationSO
{
    public bool active = true;
    public string headerTextLocalizationId = "", bodyTextLocalizationId = "", whichScreenShouldOpenOnNotificationClick = "";
    public bool shouldShowPopUp;
    public NotificationType notificationType;

    /// <summary>In seconds: one that would come sooner is dropped, and it comes so much before the moment it announces.</summary>
    public int doNotSendIfItIsSmallerThan, sendNSecondsBefore;

    /// <summary>The same in every run: reminders and configurations outlive the program. Two with the same words replace each other.</summary>
    public int GetDefaultNotificationId() => unchecked(HashOf(headerTextLocalizationId) + HashOf(bodyTextLocalizationId));

    /// <summary>Two sums over every other letter, put together.</summary>
    internal static int HashOf(string text)
    {
        unchecked
        {
            int even = 5381, odd = 5381;
            for (var i = 0; i < text.Length && text[i] != '\0'; i++)
                if (i % 2 == 0)
                    even = even * 33 ^ text[i];
                else
                    odd = odd * 33 ^ text[i];
            return even + odd * 1566083941;
        }
    }
}

/// <summary>What travels with a reminder that was planned.</summary>
public sealed class NotificationDataModel : NotificationSO
{
    [JsonProperty(Order = -2)] public int notificationId;

    public NotificationDataModel() { }

    public NotificationDataModel(NotificationSO definition)
    {
        (notificationId, active) = (definition.GetDefaultNotificationId(), definition.active);
        (headerTextLocalizationId, bodyTextLocalizationId) = (definition.headerTextLocalizationId, definition.bodyTextLocalizationId);
        (whichScreenShouldOpenOnNotificationClick, shouldShowPopUp) = (definition.whichScreenShouldOpenOnNotificationClick, definition.shouldShowPopUp);
        (notificationType, doNotSendIfItIsSmallerThan, sendNSecondsBefore) = (definition.notificationType, definition.doNotSendIfItIsSmallerThan, definition.sendNSecondsBefore);
    }
}
