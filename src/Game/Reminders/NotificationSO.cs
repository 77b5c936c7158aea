namespace Nelvora.Game.Reminders;

public enum NotificationType { NONE = 0, DAVEREVUVUVEVIDO = 1, LIFESYSTEM = 2, NELVOROYALE = 3, NELVOPASS = 4, NELVOMASTER = 5 }

/// <summary>The text of a reminder, and the conditions for sending it.</summary>
public sealed record NotificationSO
{
    private const int Seed = 5381, Factor = 1566083941;

    public bool Active { get; init; } = true;
    public required string HeaderTextLocalizationId { get; init; }
    public required string BodyTextLocalizationId { get; init; }
    public string WhichScreenShouldOpenOnNotificationClick { get; init; } = "";
    public bool ShouldShowPopUp { get; init; }
    public NotificationType NotificationType { get; init; }

    /// <summary>The limit in seconds: a reminder that would come sooner is dropped.</summary>
    public int DoNotSendIfItIsSmallerThan { get; init; }

    /// <summary>The reminder comes this many seconds before the moment that it announces.</summary>
    public int SendNSecondsBefore { get; init; }

    /// <summary>The same in every run, since the device and the configuration keep it. Two with the same words replace each other.</summary>
    public int GetDefaultNotificationId() => unchecked(Hash(HeaderTextLocalizationId) + Hash(BodyTextLocalizationId));

    internal static int Hash(string text)
    {
        var (even, odd) = (Seed, Seed);
        unchecked
        {
            for (var i = 0; i < text.Length && text[i] != 0; i += 2)
            {
                even = (even * 33) ^ text[i];
                if (i + 1 == text.Length || text[i + 1] == 0)
                    break;
                odd = (odd * 33) ^ text[i + 1];
            }
            return even + odd * Factor;
        }
    }
}

/// <summary>The data saved with a planned reminder. The names are those of the stored form.</summary>
public sealed class NotificationDataModel
{
    public int notificationId;
    public bool active = true;
    public string headerTextLocalizationId = "", bodyTextLocalizationId = "", whichScreenShouldOpenOnNotificationClick = "";
    public bool shouldShowPopUp;
    public NotificationType notificationType;
    public int doNotSendIfItIsSmallerThan, sendNSecondsBefore;

    public NotificationDataModel() { }

    public NotificationDataModel(NotificationSO definition)
    {
        notificationId = definition.GetDefaultNotificationId();
        active = definition.Active;
        headerTextLocalizationId = definition.HeaderTextLocalizationId;
        bodyTextLocalizationId = definition.BodyTextLocalizationId;
        whichScreenShouldOpenOnNotificationClick = definition.WhichScreenShouldOpenOnNotificationClick;
        shouldShowPopUp = definition.ShouldShowPopUp;
        notificationType = definition.NotificationType;
        doNotSendIfItIsSmallerThan = definition.DoNotSendIfItIsSmallerThan;
        sendNSecondsBefore = definition.SendNSecondsBefore;
    }
}
