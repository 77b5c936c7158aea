/*
 * Turns the feature's signals into reports. The services subscribe in InitializeAsync and then
 * react to signals alone: a newly seen partner leads to an analytics event with the promotion's
 * details and to a metric, a departed one to a metric, and a tutorial step to an analytics event
 * for its start or completion. The partner signals come from InvitePartnerPopupView, which notes
 * the partners it has reported, so nothing here filters out repetitions.
 */
using Core.Analytics;
using Modules.InvitePartner.Tutorial.Data;
using Modules.InvitePartner.Tutorial.Signals;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Quillfen.Nelvora.InvitePartner.Runtime
{
    /// <summary>Tells whom players come to see as partners, and how far they are together.</summary>
    public sealed class InvitePartnerAnalyticsService(EventMaker events, ILogger logger)
        : FeatureReporter(events, logger, InvitePartnerConstants.InvitePartnerTag)
    {
        public override Task InitializeAsync()
        {
            Listen<PartnerAddedToPartnerListSignal>(OnPartnerAddedToPartnerList);
            return Task.CompletedTask;
        }

        private void OnPartnerAddedToPartnerList(PromotionViewData promotion, string group) =>
            Report("partner_added_to_partner_list", stat => Describe(stat, promotion, group), handler: nameof(OnPartnerAddedToPartnerList));

        private static void Describe(IAnalyticsEvent stat, PromotionViewData promotion, string group)
        {
            stat.AddParam("group_id", group).AddParam("impression_source", promotion.ImpressionSource).AddParams(promotion.AnalyticsPayload);
            PromotionGroupFields.AddGroupsPromotionFields(stat.AsDictionary(), promotion);
            AddProgressBarFields(stat, promotion);
        }

        private static void AddProgressBarFields(IAnalyticsEvent stat, PromotionViewData promotion)
        {
            // Without a progress bar, goals or current progress, the event goes out without these
            // three fields.
            if (promotion.ProgressBar is not { MilestoneGoals: { Count: > 0 } goals, Progress.Value: var points })
                return;
            // Takes the first goal in list order that the points don't exceed, so the result
            // relies on goals sorted by target. With targets 10, 20 and 30, 10 points still give
            // the goal 10, 12 give 20, and 35, past them all, give the last one, 30.
            var next = goals.Find(goal => goal.Target >= points) ?? goals[^1];
            stat.AddParam("current_mission_index", next.Index).AddParam("mission_target", next.Target).AddParam("current_points_in_mission", points);
        }
    }

    /// <summary>Counts partners as players come to see them.</summary>
    public sealed class InvitePartnerMetricsService(IMetricsReporter metrics) : GameService
    {
        public override Task InitializeAsync()
        {
            // The partner's id is dropped here, so the metric counts partners without telling
            // which.
            Listen<PartnerAddedToPartnerListSignal>((PromotionViewData promotion, string _) => Send("partner_added", promotion));
            Listen<PartnerRemovedSignal>((PromotionViewData promotion) => Send("partner_deleted", promotion));
            return Task.CompletedTask;
        }

        private void Send(string action, PromotionViewData promotion)
        {
            metrics.Send(
                "client_invite_partner", new MetricDimension("action", action), new("event_id", promotion.Id),
                new("event_type", Told("type")), new("event_sub_type", Told("sub_type")),
                new("status", "OK"));

            // A missing entry becomes an empty text, while a value that isn't a string becomes
            // null through the cast.
            string? Told(string name) => promotion.AnalyticsPayload.GetValueOrDefault(name, "") as string;
        }
    }
}

namespace Modules.InvitePartner.Tutorial
{
    /// <summary>Tells how far players come in the lessons about partners.</summary>
    public sealed class InvitePartnerTutorialAnalyticsService(EventMaker events, ILogger logger)
        : FeatureReporter(events, logger, InvitePartnerConstants.InvitePartnerTag)
    {
        public override Task InitializeAsync()
        {
            Listen<InvitePartnerTutorialStepSignal>(OnStep);
            return Task.CompletedTask;
        }

        /// <summary>
        /// Started picks the event's name; the parameters are built alike for both, so a start and
        /// its completion can be matched by event id and step.
        /// </summary>
        private void OnStep(InvitePartnerTutorialStepData step) =>
            Report(step.Started ? "tutorial_step_started" : "tutorial_step_completed", stat => stat
                .AddParam("event_id", step.EventId)
                .AddParam("type", InvitePartnerConstants.InvitePartnerTag)
                .AddParam("sub_type", InvitePartnerConstants.InvitePartnerTag)
                .AddParam("name", step.StepDescription)
                .AddParam("step", step.StepIndex), handler: "StepEvent");
    }
}
