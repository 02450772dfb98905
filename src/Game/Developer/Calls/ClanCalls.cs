namespace Zurazar;

// Requests about clans. They only carry what is sent; the defaults are those of a first question.

public sealed class ClanCreate() : BlockingCall<ClanCreate.Request>("api/clan/create")
{
    public sealed class Request
    {
        public string action { get; set; } = "create";
        public string name { get; set; } = "";
    }
}

public sealed class ClanEventEnd() : BlockingCall<ClanEventEnd.Request>("api/clan/event_end")
{
    public sealed class Request
    {
        public string action { get; set; } = "end";
        public int id { get; set; }
    }
}

public sealed class ClanEventStart() : BlockingCall<ClanEventStart.Request>("api/clan/event_start")
{
    public sealed class Request
    {
        public string action { get; set; } = "start";
        public int id { get; set; }
    }
}

public sealed class ClanGet() : BlockingCall<ClanGet.Request>("api/clan/get")
{
    public sealed class Request;
}

public sealed class ClanJoin() : BlockingCall<ClanJoin.Request>("api/clan/join")
{
    public sealed class Request
    {
        public string action { get; set; } = "join";
        public int id { get; set; } = 1;
    }
}

public sealed class ClanLeave() : BlockingCall<ClanLeave.Request>("api/clan/leave")
{
    public sealed class Request
    {
        public string action { get; set; } = "leave";
    }
}

public sealed class ClanList() : BlockingCall<ClanList.Request>("api/clan/list")
{
    public sealed class Request
    {
        public string action { get; set; } = "list";
        public int limit { get; set; } = 10;
        public int offset { get; set; }
    }
}

public sealed class ClanListMembers() : BlockingCall<ClanListMembers.Request>("api/clan/user/list")
{
    public sealed class Request
    {
        public string action { get; set; } = "list";
    }
}

public sealed class ClanListRoles() : BlockingCall<ClanListRoles.Request>("api/clan/roles")
{
    public sealed class Request
    {
        public string action { get; set; } = "list";
    }
}

public sealed class ClanMarketBuy() : BlockingCall<ClanMarketBuy.Request>("api/clan/market_buy")
{
    public sealed class Request
    {
        public string items { get; set; } = "[]";
    }
}

public sealed class ClanMarketList() : BlockingCall<ClanMarketList.Request>("api/clan/market_list")
{
    public sealed class Request;
}

public sealed class ClanSendItems() : BlockingCall<ClanSendItems.Request>("api/clan/send_items")
{
    public sealed class Request
    {
        public string action { get; set; } = "send";
        public string items { get; set; } = "[]";
    }
}

public sealed class ClanSetGoals() : BlockingCall<ClanSetGoals.Request>("api/clan/set_goals")
{
    public sealed class Request
    {
        public string action { get; set; } = "goals";
        public string clan_goals { get; set; } = "";
    }
}

public sealed class ClanUpdate() : BlockingCall<ClanUpdate.Request>("api/clan/update")
{
    public sealed class Request
    {
        public string action { get; set; } = "update";
        public int flag_id { get; set; }
        public string name { get; set; } = "";
        public string description { get; set; } = "";
        public string user_limits { get; set; } = "";
    }
}

public sealed class ClanUserAdd() : BlockingCall<ClanUserAdd.Request>("api/clan/user/add")
{
    public sealed class Request
    {
        public string action { get; set; } = "add user";
        public int id { get; set; }
    }
}

public sealed class ClanUserCreate() : BlockingCall<ClanUserCreate.Request>("api/clan/user/create")
{
    public sealed class Request;
}

public sealed class ClanUserLogin() : BlockingCall<ClanUserLogin.Request>("api/clan/user/login")
{
    public sealed class Request;
}

public sealed class ClanUserReject() : BlockingCall<ClanUserReject.Request>("api/clan/user/reject")
{
    public sealed class Request
    {
        public string action { get; set; } = "reject user";
        public int id { get; set; }
    }
}

public sealed class ClanUserRemove() : BlockingCall<ClanUserRemove.Request>("api/clan/user/remove")
{
    public sealed class Request
    {
        public string action { get; set; } = "remove user";
        public int id { get; set; }
    }
}

public sealed class ClanUserRoleUpdate() : BlockingCall<ClanUserRoleUpdate.Request>("api/clan/user/role_update")
{
    public sealed class Request
    {
        public string action { get; set; } = "role update";
        public int id { get; set; }
        public int bitmap { get; set; }
    }
}
