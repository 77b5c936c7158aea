using System.Globalization;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Watching;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Http;

/// <summary>How requests are read and answered.</summary>
internal static class Answers
{
    /// <summary>The longest text in a request. A sign-in token is the longest that is needed.</summary>
    public const int LongestText = 8000;

    /// <summary>
    /// Around each request: no other site has a say here, the server's time on every answer, each refusal in one form, and a note of
    /// whatever goes wrong here.
    /// </summary>
    public static async Task Frame(HttpContext context, RequestDelegate next)
    {
        var clock = context.RequestServices.GetRequiredService<TimeProvider>();
        // Devices set their clock by this. Told before a slow request is worked on, it would be long past when it arrives.
        context.Response.OnStarting(() =>
        {
            context.Response.Headers["x-server-time"] = clock.GetUtcNow().ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
            return Task.CompletedTask;
        });
        // Forbids other sites to show our pages in a frame, where players might click on them unknowingly.
        context.Response.Headers.ContentSecurityPolicy = "frame-ancestors 'none'";
        try
        {
            if (IsOfAnotherSite(context.Request))
                throw new Refusal(403, "Unauthorized", "Other sites have no business here.");
            await next(context);
            if (context.Response is { HasStarted: false, StatusCode: >= 400 and var status })
                await context.Refuse(new Refusal(status, "Other", "There is nothing here."));
        }
        catch (Refusal refusal) when (!context.Response.HasStarted)
        {
            await context.Refuse(refusal);
        }
        catch (BadHttpRequestException e) when (!context.Response.HasStarted)
        {
            await context.Refuse(new Refusal(e.StatusCode, "Other", e.Message));
        }
        // The connection is broken.
        catch (Exception e) when (e is not (ConnectionResetException or OperationCanceledException))
        {
            context.RequestServices.GetRequiredService<ErrorBook>().Note($"{context.GetEndpoint()}", e);
            if (!context.Response.HasStarted)
                await context.Refuse(new Refusal(500, "Other", e.Message));
        }
    }

    public static AccountBook Accounts(this HttpContext context) => context.RequestServices.GetRequiredService<AccountBook>();

    public static string Part(this HttpContext context, string name) => (string)context.Request.RouteValues[name]!;

    public static string Token(this HttpContext context) =>
        context.Request.Headers.Authorization.ToString() is ['B', 'e', 'a', 'r', 'e', 'r', ' ', .. var token] ? token : throw Refusal.UnknownToken();

    public static Caller Caller(this HttpContext context) => context.Accounts().Who(context.Token());

    /// <summary>Returns the caller, who must be the player in the path.</summary>
    public static Caller Owner(this HttpContext context) =>
        context.Caller() is var caller && caller.Player == context.Part("id") ? caller : throw Refusal.NotYours();

    /// <summary>Browsers say which site a request comes from. The game doesn't use one.</summary>
    private static bool IsOfAnotherSite(HttpRequest request) =>
        request.Headers.Origin.ToString() is { Length: > 0 } origin
        && (!Uri.TryCreate(origin, UriKind.Absolute, out var site) || site.Authority != request.Host.Value);

    /// <summary>Browsers of other sites can't send a body of this kind without asking first.</summary>
    public static async Task<JObject> Body(this HttpContext context)
    {
        if (!context.Request.HasJsonContentType())
            throw Refusal.Malformed("The body must be JSON.");
        using var reader = new StreamReader(context.Request.Body);
        try
        {
            return Json.Parse(await reader.ReadToEndAsync(context.RequestAborted));
        }
        catch (JsonException)
        {
            throw Refusal.Malformed("The body must be a JSON object.");
        }
    }

    public static string Text(this JObject body, string name) =>
        body[name] is JValue { Value: string { Length: <= LongestText } text }
            ? text
            : throw Refusal.Malformed($"\"{name}\" must be a text of at most {LongestText} letters.");

    public static int Number(this JObject body, string name) =>
        body[name] is JValue { Value: long number } && (int)number == number ? (int)number : throw Refusal.Malformed($"\"{name}\" must be a number.");

    public static Uri Server(this HttpContext context) => new($"{context.Request.Scheme}://{context.Request.Host}/");

    public static JObject Device(this HttpContext context, string token) =>
        new() { ["country"] = context.RequestServices.GetRequiredService<ConfigDesk>().BeforeLogin["country"], ["deviceToken"] = token };

    public static Task Welcome(this HttpContext context, Caller caller) =>
        context.Answer(ActivatorUtilities.CreateInstance<LoginAnswer>(context.RequestServices).To(caller, context.Server()));

    public static Task Answer(this HttpContext context, JObject body)
    {
        context.Response.ContentType = "application/json; charset=utf-8";
        return context.Response.WriteAsync(body.ToString(Formatting.None), context.RequestAborted);
    }

    private static Task Refuse(this HttpContext context, Refusal refusal)
    {
        context.Response.StatusCode = refusal.Status;
        return context.Answer(new JObject { ["type"] = refusal.Type, ["message"] = refusal.Message });
    }
}
