/*
 * Keeps the collector's limits, switch and blacklist in a configuration model, and lets QZLog and
 * QuillfenAnalyticsWrapper read them through static properties. These go through
 * QZLogConfigData.Instance.model at each call, so a changed value counts from the next read on.
 * InitializeConfig can replace the blacklist with the client's default and then saves the data.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Quillfen.Logs;

namespace Data.DataBaseNS
{
    /// <summary>How much the collector of statistics takes.</summary>
    public sealed class QZLogConfigDataModel : DataModel
    {
        public int AnalyticsSendCountLimit = QZLogConfig.DEFAULT_ANALYTICS_SEND_COUNT_LIMIT;
        public int AnalyticsKeepCountLimit = QZLogConfig.DEFAULT_ANALYTICS_KEEP_COUNT_LIMIT;
        public bool UseQZLog = true;

        /// <summary>Events that are never collected.</summary>
        public List<string>? BlackListAnalytics = [];
    }

    [Configured("QZLogConfigDataModel")]
    public sealed class QZLogConfigData : ConfigurationData<QZLogConfigDataModel, QZLogConfigData>
    {
        public static void InitializeConfig(IConfigDefaultsService configDefaults)
        {
            var names = configDefaults.GetClientDefault("blackListAnalytics", "");
            if (names.Length == 0)
                return;
            // The separator is a comma with a space: "a, b" gives two names, while "a,b" stays
            // one. The new list replaces the previous one.
            Instance.model.BlackListAnalytics = [.. names.Split(", ")];
            SaveData();
        }
    }
}

namespace Quillfen.Logs
{
    /// <summary>The collector's configuration as it is now.</summary>
    public static class QZLogConfig
    {
        public const int DEFAULT_ANALYTICS_SEND_COUNT_LIMIT = 100, DEFAULT_ANALYTICS_KEEP_COUNT_LIMIT = 1000;

        public static int AnalyticsSendCountLimit => Model.AnalyticsSendCountLimit;
        public static int AnalyticsKeepCountLimit => Model.AnalyticsKeepCountLimit;
        public static bool UseQZLog => Model.UseQZLog;
        public static List<string>? BlackListAnalytics => Model.BlackListAnalytics;

        private static QZLogConfigDataModel Model => QZLogConfigData.Instance.model;

        /// <summary>
        /// Names must match exactly, including case. A null list excludes nothing.
        /// </summary>
        public static bool IsIncludedInBlacklist(string eventName) => BlackListAnalytics?.Contains(eventName) == true;
    }
}
