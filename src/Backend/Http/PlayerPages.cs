using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Http;

/// <summary>The pages to which the game leads its players. One of them plays a service of somebody else, which asks for their age.</summary>
internal static class PlayerPages
{
    private static readonly string Frame = StatusPage.Load("PlayerPage.html");

    public static void Map(IEndpointRouteBuilder web)
    {
        web.MapGet("/legal/terms.html", context => ShowTranslated(context, "Terms of Service", "LEGAL_TERMS_"));
        web.MapGet("/legal/privacy.html", context => ShowTranslated(context, "Privacy Policy", "LEGAL_PRIVACY_"));
        web.MapGet("/hc/{language}/requests/new", context => Show(context, "Help", $"""
            <p>This game brings a backend of its own, and nobody sits behind it to read letters.
            Whoever looks after this machine finds you and your device by these numbers:</p>
            <p><code>{WebUtility.HtmlEncode(context.Request.Query["subject"].ToString().TrimStart('0', '&').Replace("&", "  "))}</code></p>
            """));
        web.MapGet("/privacy-request/", context => Show(context, "Delete account", context.Accounts().PlayerToDelete(Ticket(context)) is { } player
            ? $"""
                <p>Everything that is known of you is deleted, and the game begins anew at its next start. Nobody can bring it back.</p>
                <p>Your player number: <code>{WebUtility.HtmlEncode(player)}</code></p>
                <form data-done="It is done. Start the game again to begin anew.">
                <label><input type="checkbox" required> I want to lose all that I have reached.</label>
                <button class="other">Delete everything</button></form>
                """
            : "<p>Only your own game can tell whose account this is: come here from its settings, by \"Legal\" and \"Delete account\".</p>"));
        web.MapPost("/privacy-request/", async context =>
        {
            await context.Body();
            context.Accounts().AskToDelete(Ticket(context));
            await context.Answer([]);
        });
        web.MapGet(InviteDesk.Path + "{token}", ShowInvitation);
        web.MapGet("/age-check/{ticket}", context => Show(context, "How old are you?", """
            <p>This page stands for a service outside of the game that finds out how old somebody is. Here your word is enough.</p>
            <form data-done="Thank you! Go back to the game now.">
            <button name="status" value="AGE_NOT_RESTRICTED">I am 18 or older</button>
            <button name="status" value="MINOR" class="other">I am younger</button></form>
            """));
        web.MapPost("/age-check/{ticket}", async context =>
        {
            context.RequestServices.GetRequiredService<AgeDesk>().Settle(context.Part("ticket"), (await context.Body()).Text("status"));
            await context.Answer([]);
        });
    }

    private static string Ticket(HttpContext context) => context.Request.Query["ticket"].ToString();

    private static Task ShowInvitation(HttpContext context)
    {
        var inviter = context.RequestServices.GetRequiredService<InviteDesk>().PlayerBehind(context.Part("token")) ?? throw new Refusal(404, "DataNotFound", "This invitation leads nowhere.");
        var name = (string?)context.RequestServices.GetRequiredService<StateShelf>().Find(inviter, "userInfo")?["nickName"];
        return Show(context, "Come and play!", $"""
            <p>{WebUtility.HtmlEncode(string.IsNullOrEmpty(name) ? "A friend" : name)} invites you to a game of Nelvora. Play the first levels, and a gift waits for each of you.</p>
            <p>On the machine where your friend plays, start the game with this link:</p>
            <p><code>./play --invite {WebUtility.HtmlEncode(context.Server() + context.Request.Path.Value![1..])}</code></p>
            """);
    }

    private static Task ShowTranslated(HttpContext context, string title, string paragraphs)
    {
        var file = Path.Combine(context.RequestServices.GetRequiredService<BackendOptions>().ContentFolder, "texts", "legal.json");
        var texts = File.Exists(file) ? JObject.Parse(File.ReadAllText(file)) : [];
        var language = context.Request.Query["lang"].ToString() is var asked && asked == "jp" ? "ja" : asked;
        return Show(
            context, In(texts[title]) ?? title,
            string.Concat(texts.Properties().Where(text => text.Name.StartsWith(paragraphs, StringComparison.Ordinal)).Select(text => $"<p>{WebUtility.HtmlEncode(In(text.Value))}</p>")),
            texts[title]?[language] == null ? "en" : language);

        string? In(JToken? text) => (string?)(text?[language] ?? text?["en"]);
    }

    private static Task Show(HttpContext context, string title, string text, string language = "en")
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        var page = Frame.Replace("%language%", language).Replace("%direction%", language == "ar" ? "rtl" : "ltr")
            .Replace("%title%", WebUtility.HtmlEncode(title)).Replace("%text%", text);
        return context.Response.WriteAsync(page, context.RequestAborted);
    }
}
