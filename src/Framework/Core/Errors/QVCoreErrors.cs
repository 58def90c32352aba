namespace Quorvel.Framework;

/// <summary>The framework's own error codes and their texts; "{0}" is the place of the first argument.</summary>
public static class QVCoreErrors
{
    public const int GENERIC_EXCEPTION = 60400001;
    public const int SERVICE_PARAMETERS_ARE_NOT_SET_IN_CONTEXT = 60400002;
    public const int SERVICE_NOT_INITIALIZED_OR_NOT_FOUND = 60400003;
    public const int SERVICE_DEPENDENCY_NOT_INITIALIZED_OR_NOT_FOUND = 60400004;
    public const int SDK_NOT_CONFIGURED_PROPERLY_TO_RUN = 60400005;
    public const int SDK_SUB_CONTEXT_CANNOT_BE_VALIDATED = 60400006;
    public const int PARAMETERS_NULL_OR_CANNOT_BE_VALIDATED = 60400007;
    public const int RESPONSE_NULL_OR_CANNOT_BE_VALIDATED = 60400008;
    public const int SERVICE_SDK_COMM_ADAPTER_IS_NOT_READY = 60400009;
    public const int SERVICE_SDK_COMM_ADAPTER_ERROR = 60400010;
    public const int SERVICE_SDK_COMM_ADAPTER_REMOTE_ERROR = 60400011;
    public const int HTTP_ADAPTER_EXCEPTION = 60400012;
    public const int SERVICE_INTERNAL_ERROR = 60400013;

    // These three always come with a text of their own.
    public const int ERROR_REPOSITORY_CANNOT_REGISTER = 60400014;
    public const int SERVICE_CIRCULAR_DEPENDENCY_ERROR = 60400015;
    public const int SERVICE_DECLARATION_ERROR = 60400016;

    public static readonly IReadOnlyDictionary<int, string> ERROR_MESSAGE_MAP = new OrderedDictionary<int, string>
    {
        [GENERIC_EXCEPTION] = "An error occured! Details: {0}",
        [SERVICE_PARAMETERS_ARE_NOT_SET_IN_CONTEXT] = "Context parameters are not configured properly for service \"{0}\".",
        [SERVICE_NOT_INITIALIZED_OR_NOT_FOUND] = "Somebody is trying to access \"{0}\" but service key not found or service is not ready yet.",
        [SERVICE_DEPENDENCY_NOT_INITIALIZED_OR_NOT_FOUND] = "Service has dependency to \"{0}\" but cannot dependent service is null or not initialized.",
        [SDK_NOT_CONFIGURED_PROPERLY_TO_RUN] = "Service SDK \"{0}\" is not properly configured. Breaking the service initialization.",
        [SDK_SUB_CONTEXT_CANNOT_BE_VALIDATED] = "Service SDK sub context cannot be validated. Details: {0}",
        [PARAMETERS_NULL_OR_CANNOT_BE_VALIDATED] = "Cannot validate parameters passed. Details: {0}",
        [RESPONSE_NULL_OR_CANNOT_BE_VALIDATED] = "Cannot validate response received.",
        [SERVICE_SDK_COMM_ADAPTER_IS_NOT_READY] = "Service communication adapter is not ready yet for service \"{0}\"",
        [SERVICE_SDK_COMM_ADAPTER_ERROR] = "An error occured during service adapter call. (details: \"{0}\")",
        [SERVICE_SDK_COMM_ADAPTER_REMOTE_ERROR] = "An error occured during service adapter remote call. (details: \"{0}\")",
        [HTTP_ADAPTER_EXCEPTION] = "Error occured during http adapter remote call. (details: \"{0}\")",
        [SERVICE_INTERNAL_ERROR] = "An internal error occured in the service execution.",
    };
}
