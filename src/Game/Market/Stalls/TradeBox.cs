using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Market;

/// <summary>What can be done with one good. A second press waits for the server's word on the first.</summary>
internal abstract class TradeBox : Box
{
    protected TradeBox(string name, int good) : base(BoxLook.Inset)
    {
        (Name, Padding, Gap) = (name, 12, 6);
        Add(new GoodHead(good));
    }

    protected bool IsBusy { get; private set; }

    protected void Do(Func<Task<bool>> work)
    {
        if (!IsBusy)
            Run().LogFailure();

        async Task Run()
        {
            IsBusy = true;
            try
            {
                await work();
            }
            finally
            {
                IsBusy = false;
            }
        }
    }
}
