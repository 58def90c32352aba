namespace Quorvel.Framework;

/// <summary>The words that the game and the server for A/B tests share.</summary>
public static class ABTestServiceConsts
{
    public const string SDK_VERSION = "2.6.0";

    public delegate void InternalSuccessHandler<in T>(T i_response, string i_rawResponse);

    public delegate void InternalErrorHandler(ErrorResponse i_response, string? i_rawResponse);

    public static class TestStatus
    {
        public const string PUBLISHED = "PUBLISHED";
        public const string ABORTED = "ABORTED";
        public const string USERS_RELEASED = "USERS_RELEASED";
    }

    public static class UserType
    {
        public const string NEW_USER = "NEW_USER";
        public const string EXISTING_USER = "EXISTING_USER";
    }

    public static class TestInstanceStatus
    {
        public const string ASSIGNED = "ASSIGNED";
        public const string ACCEPTED = "ACCEPTED";
        public const string REJECTED = "REJECTED";
    }

    public static class RejectReason
    {
        public const string INVALID_JSON = "INVALID_JSON";
        public const string INVALID_VARIANT = "INVALID_VARIANT";
        public const string NO_CLIENT_TEST_INSTANCE_IMPL = "NO_CLIENT_TEST_INSTANCE_IMPL";
        public const string CLIENT_FORCED_TO_REJECT = "CLIENT_FORCED_TO_REJECT";
    }

    public static class ErrorCode
    {
        public const int INVALID_JSON = 904;
        public const int INVALID_VARIANT = 905;
        public const int NO_CLIENT_TEST_INSTANCE_IMPL = 906;
    }

    public static class Event
    {
        public const string REGISTER_TEST_SUCCESS = "ab-register-test-success";
        public const string REGISTER_TEST_ERROR = "ab-register-test-error";
        public const string EXIT_TEST = "ab-exit-test";
        public const string BOOT_FLOW_COMPLETED = "ab-test-boot-flow-completed";
    }
}
