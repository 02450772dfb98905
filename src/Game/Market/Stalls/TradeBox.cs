using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Market;

/// <summary>What can be done with one good. A second press waits for the server's word on the first.</summary>
internal abstract class TradeBox : Box
{
    private readonly OneAtATime _work = new();

    protected TradeBox(string name, int good) : base(BoxLook.Inset)
    {
        (Name, Padding, Gap) = (name, 12, 6);
        Add(new GoodHead(good));
    }

    protected bool IsBusy => _work.IsBusy;

    protected void Do(Func<Task<bool>> work) => _work.Do(work).LogFailure();
}
