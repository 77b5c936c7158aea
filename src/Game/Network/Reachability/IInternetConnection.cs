namespace Quillfen.Nelvora.Network;

/// <summary>Whether the backend can be reached right now.</summary>
public interface IInternetConnection
{
    bool IsConnected { get; }
}
