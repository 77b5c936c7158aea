/*
 * Keeps the latest LoginResponse in offline storage under a single key. Both directions catch and
 * log their exceptions, so a storage that fails can spoil a login without a connection, but never
 * one that the backend has answered.
 */
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Login;

/// <summary>The last answer to a login, for play without a connection.</summary>
public sealed class LoginAnswerStore(IOfflineStorageService storage, ILogger logger)
{
    private const string LogTag = "LoginService";

    public async Task Save(LoginResponse answer)
    {
        try
        {
            await storage.SaveDataAsync(OfflineStorageType.LoginResponse, answer);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to cache LoginResponse: {error}", LogTag);
        }
    }

    public async Task<LoginResponse?> Load()
    {
        try
        {
            return await storage.GetDataAsync<LoginResponse>(OfflineStorageType.LoginResponse);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load cached LoginResponse: {error}", LogTag);
            // LoginByLastAnswer treats this like an empty store and gives no result.
            return null;
        }
    }
}
