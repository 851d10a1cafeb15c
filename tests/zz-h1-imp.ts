import('~demo/server').catch(e => console.log(e.stack))
