namespace Nelvora.Features.Friends.Sharing;

/// <summary>Sends a link through Facebook's messenger, where the device has one.</summary>
public interface IFacebookShareStrategy
{
    bool IsMessengerAvailable();
    void ShareWithMessenger(string contentUrl, string title);
}
