/*
 * Renders one heading, whose text goes from a constant Redux store through useSelector, and opens
 * a WebSocket connection to the "/companion" namespace, so that React, Redux and socket.io all run
 * at load.
 */
import { createRoot } from 'react-dom/client';
import { Provider, useSelector } from 'react-redux';
import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { io } from 'socket.io-client';

/** The yardstick of start-up: the app's main libraries, and a heading. */

const store = legacy_createStore(() => 'Bare page', applyMiddleware(thunk));
const Heading = () => <h1>{useSelector((title: string) => title)}</h1>;

io('/companion', { transports: ['websocket'] });
createRoot(document.getElementById('root')!).render(
  <Provider store={store}>
    <Heading />
  </Provider>,
);
