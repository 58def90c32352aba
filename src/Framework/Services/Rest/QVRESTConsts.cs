namespace Quorvel.Framework;

public static class QVRESTConsts
{
    public const string PAYLOAD_KEY__RESPONSE_STATUS = "status";
    public const string PAYLOAD_KEY__RESPONSE_STATUS__SUCCESS = "ok";
    public const string PAYLOAD_KEY__RESPONSE_STATUS__ERROR = "error";

    /// <summary>Receives the typed response and its text as it arrived.</summary>
    public delegate void InternalAPISuccessHandler<in T>(T response, string rawResponse);

    public delegate void InternalAPIErrorHandler(QVRESTErrorResponse response, string rawResponse);

    /// <summary>What all the maker's servers may answer.</summary>
    public static class RemoteCoreErrorCodes
    {
        public const int UNKNOWN = 10000;
        public const int NOT_FOUND = 10001;
        public const int UNDER_MAINTENANCE = 10002;
        public const int COULD_NOT_CREATE_RESPONSE = 10003;
        public const int COULD_NOT_CREATE_JSON_RESPONSE = 10004;
        public const int COULD_NOT_READ_BODY = 10005;
        public const int INVALID_REQUEST = 10006;
        public const int INVALID_DATA = 10007;
        public const int DUPLICATE_DATA = 10008;
    }
}
