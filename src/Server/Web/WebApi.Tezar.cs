namespace Skarn.Server;

// Players whose accounts are at the maker's own service.
sealed partial class WebApi
{
    readonly TezarService _tezar = new(lobby, clock);

    /// <summary>The ticket that the service has given its player opens the account that he has here, or his first.</summary>
    async Task<object> TezarLogin(WebRequest request, string ticket)
    {
        if (_tezar.Redeem(ticket) is not { } player) return Refuse("LoginExpired");
        return await lobby.Ask(request.Address, () => LogInAs(request, "tezar:" + player));
    }
}
