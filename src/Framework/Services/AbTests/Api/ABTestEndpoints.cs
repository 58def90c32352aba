namespace Quorvel.Framework;

/// <summary>Where the server is asked. Keys come from outside, so they may not change the path.</summary>
internal static class ABTestEndpoints
{
    public const string Register = "/v2/register";

    public static string NotifyStatus(NotifyStatusRequest request) => $"/v2/test/{Uri.EscapeDataString(request.TestKey)}/notify-status";

    public static string GetTestStatus(GetTestStatusRequest request) =>
        $"/v2/test/{Uri.EscapeDataString(request.TestKey)}?appVersion={Uri.EscapeDataString(request.AppVersion ?? "")}";
}
