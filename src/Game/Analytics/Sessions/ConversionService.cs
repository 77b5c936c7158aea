using System.Globalization;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;

namespace Nelvora.Game.Analytics;

/// <summary>What purchases are worth in dollars.</summary>
public interface IConversionService
{
    void OnLevel(LevelStatus status);
    void OnInAppPurchase(double revenue, string currency);

    /// <summary>Calls back only when the backend knows it.</summary>
    void ConvertCurrency(string currency, double revenue, Action<double> callback);
}

public sealed record ConvertCurrencyHttpRequest(string Currency, string Revenue);
public sealed record ConvertCurrencyHttpResponse(string? ConvertedRevenue);

/// <summary>
/// Sums up what a player plays and pays. Only telephones of one make take a value made of these sums; elsewhere they are just
/// kept.
/// </summary>
public sealed class ConversionService(
    IConfigDefaultsService configDefaultsService, Lazy<HttpProxyFactory> http,
    Lazy<IUserInfo> userInfo, Lazy<IBackendConfiguration> backendConfiguration)
    : IConversionService
{
    private const string LevelsKey = "KVT.CVT.Lvl", WonLevelsKey = "KVT.CVT.SLvl", PurchasesKey = "KVT.CVT.TIAP", CurrencyKey = "KVT.CVT.IAPC";

    public void OnLevel(LevelStatus status)
    {
        Add(LevelsKey);
        if (status == LevelStatus.Success)
            Add(WonLevelsKey);
        LegacyKeyValueStore.Save();
    }

    public void OnInAppPurchase(double revenue, string currency)
    {
        LegacyKeyValueStore.SetFloat(PurchasesKey, LegacyKeyValueStore.GetFloat(PurchasesKey, 0) + (float)revenue);
        LegacyKeyValueStore.SetString(CurrencyKey, currency);
        LegacyKeyValueStore.Save();
    }

    public void ConvertCurrency(string currency, double revenue, Action<double> callback)
    {
        if (!configDefaultsService.GetToggleWithDefaultValueTrue("disable_convert_currency"))
            Convert(currency, revenue, callback).Forget();
    }

    private static void Add(string key) => LegacyKeyValueStore.SetInt(key, LegacyKeyValueStore.GetInt(key, 0) + 1);

    private async Task Convert(string currency, double revenue, Action<double> callback)
    {
        try
        {
            var address = new UriBuilder(backendConfiguration.Value.ApiGatewayHostName)
            {
                Path = $"/api/v1/users/{userInfo.Value.UserId}/exchange/convert",
            }.Uri;
            var answer = await http.Value.Create().Post<ConvertCurrencyHttpResponse>(
                address, new ConvertCurrencyHttpRequest(currency, revenue.ToString(CultureInfo.InvariantCulture)));
            if (double.TryParse(answer?.ConvertedRevenue, NumberStyles.Any, CultureInfo.InvariantCulture, out var dollars))
                callback(dollars);
        }
        catch (BackendCommunicationException)
        {
            // The purchase stands; only its value stays unknown.
        }
    }
}

/// <summary>
/// The share of a price that the store passes on. The rates of UK and UAE only apply if a backend uses these codes; the
/// usual ones, GB and AE, get the usual share.
/// </summary>
public static class CountryNetRevenueInfo
{
    public static double GetMultiplier(string countryCode) => countryCode.ToUpperInvariant() switch
    {
        "ES" or "FR" or "NL" => 0.5757,
        "TW" => 0.6363,
        "KR" => 0.6366,
        "AU" => 0.6375,
        "DE" => 0.5858,
        "SA" => 0.609,
        "IT" => 0.5656,
        "CA" => 0.6978,
        "UK" => 0.5842,
        "CH" => 0.65,
        "CN" => 0.6883,
        "UAE" => 0.6666,
        _ => 0.7,
    };
}
