namespace Nelvora.Game.Outside.Devices;

/// <summary>The id by which a phone identifies its user to advertisers. A desktop has none.</summary>
public sealed class AdvertisingIdClient : IHostPart
{
    /// <summary>Stands for a phone's.</summary>
    public string? Id { get; set; }

    public string GetId() => Id ?? throw new NotSupportedException("this device has no advertising service");

    public void Attach(GameHost host) { }
}
